namespace Model;

/// <summary>A text in each language.</summary>
public sealed class r_translation(Row row)
{
    public string keyword = row.Text();
    public string kr = row.Text();
    public string jp = row.Text();
}

/// <summary>A page of the help.</summary>
public sealed class r_help(Row row)
{
    public int help_id = row.Int();
    public string help_name = row.Text();
    public string url_kr = row.Text();
    public string url_jp = row.Text();
    public string url_ch1 = row.Text();
    public string url_ch2 = row.Text();
    public string url_en = row.Text();
    public string help_name_tk = row.Text();
}

/// <summary>A word that no chat message may contain.</summary>
public sealed class r_ng_word_chat(Row row)
{
    public string word = row.Text(); public string Word => word;
}

/// <summary>A word that no nickname may contain.</summary>
public sealed class r_ng_word_name(Row row)
{
    public string word = row.Text(); public string Word => word;
}
