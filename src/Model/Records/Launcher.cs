namespace Model;

/// <summary>Where a client plays when it is sent elsewhere.</summary>
public sealed class b_client_service_state(Row row)
{
    public string version = row.Text();
    public int state = row.Int(); // 2: elsewhere
    public string url = row.Text();
    public string cdn = row.Text();
}

/// <summary>The community's page and the stores' pages.</summary>
public sealed class lx_LinkUrlNew(Row row)
{
    public string cafe_url = row.Text();
    public string playstore_url = row.Text();
    public string onestore_url = row.Text();
    public string galaxystore_url = row.Text();
    public string appstore_url = row.Text();
}

/// <summary>A bundle of pictures, figures or sounds that the game loads at its start.</summary>
public sealed class lx_assetbundle(Row row)
{
    public int assetbundle_no = row.Int();
    public string assetbundle_name = row.Text();
    public int version_no = row.Int();
}

/// <summary>A maintenance of one store's clients.</summary>
public sealed class lx_maintenance(Row row)
{
    public int maintenance_type = row.Int();
    public DateTime maintenance_start = row.Date();
    public DateTime maintenance_end = row.Date();
    public int is_finish = row.Int(); // 1: over
    public int is_AD = row.Int();
    public string store_type = row.Text();
}

/// <summary>What the start scene says when the player can't go on.</summary>
public sealed class lx_maintenance_text(Row row)
{
    public string maintenance = row.Text();
    public string version_up = row.Text();
    public string maintenance_before = row.Text();
}

/// <summary>Which game servers are open: 1 for each that is, the first server first.</summary>
public sealed class lx_server_state(Row row)
{
    public List<int> server_active = Numbered(row);

    static List<int> Numbered(Row row)
    {
        List<int> servers = [];
        for (int i = 1; row.Has(Column(i)); i++) servers.Add(row.Int(Column(i)));
        return servers;
    }

    static string Column(int server) => $"server{server}_active";
}
