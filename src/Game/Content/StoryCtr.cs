/*
 * Leads from two shelves to the list of one, and from a row to the story's pages. The rows are
 * made once in OnCreated, and OpenList fills them with the stories of the chosen shelf. List and
 * story popup each put their closing method on the back button's list when they open, and that
 * method takes itself off again, so the two must stay paired. The New marks come from the player's
 * records and are checked on opening, on Renew and after a reward.
 */
namespace Game;

/// <summary>The story book: two shelves, the stories of one, and the pictures of a story.</summary>
public sealed partial class StoryCtr : ScreenPopup, IScreen, INews, IRenewed
{
    const int Main = 1, Side = 2;

    readonly List<StoryButtonCtr> buttonList = [];

    protected override void OnCreated()
    {
        OnClick("Select/Main", OpenMainStory);
        OnClick("Select/Side", OpenSideStory);
        OnClick("CloseButton", ClosePopup);
        OnClick("StoryPopup/CloseButton", CloseStoryPopup);
        Table grid = Child<Table>("StoryList/ScrollView/Grid");
        // Enough rows for all stories together, so either shelf fits: 12 main and 5 side stories
        // make 17 rows, of which the main shelf uses 12. There is at least one row, even without
        // stories.
        for (int i = 0; i < Math.Max(1, Data.r_story_list.Count); i++) buttonList.Add(grid.Row(i).Get<StoryButtonCtr>());
        ShowShelf("Main", Main);
        ShowShelf("Side", Side);
    }

    void ShowShelf(string shelf, int type)
    {
        // The shelf shows the second picture of its first story. An empty shelf is left as it is.
        if (Stories(type).FirstOrDefault() is { } first) ShowPicture(Child<Sprite>($"Select/{shelf}/Picture"), first, 2);
    }

    /// <summary>
    /// Main stories go by story_order, then by id. Side stories all get the key 0, so their id
    /// alone decides.
    /// </summary>
    static IEnumerable<r_story> Stories(int type) => Data.r_story_list.Where(s => s.story_type == type).OrderBy(s => type == Main ? s.story_order : 0).ThenBy(s => s.Story_Id);

    static void ShowPicture(Sprite place, r_story story, int page)
    {
        // Each story has an atlas of its own: page 2 of story 7 is the image "7_2" in "7Atlas".
        place.Atlas = LoadAssetBundle.Ins.GetAtlas("StoryImage", $"{story.Story_Id}Atlas");
        place.Image = $"{story.Story_Id}_{page}";
    }

    void IScreen.Open() => OpenStory();

    public void OpenStory()
    {
        Show();
        ShowList(false);
        NewMarkCheck();
    }

    public void Renew() => NewMarkCheck();

    /// <summary>
    /// The answer holds for both shelves, also while the book is closed; only the marks on screen
    /// need it to be shown.
    /// </summary>
    public bool NewMarkCheck()
    {
        bool main = Waits(Main), side = Waits(Side);
        if (Node.IsShown)
        {
            Child("Select/Main/New").Mark(main);
            Child("Select/Side/New").Mark(side);
        }
        return main || side;
    }

    /// <summary>
    /// The shelf is looked up in the story table, so a record whose story isn't there counts for
    /// neither.
    /// </summary>
    static bool Waits(int type) =>
        Data.p_story_list.Exists(p => p.Reward_Type == p_story.Open && Data.r_story_list.Exists(r => r.Story_Id == p.Story_Id && r.story_type == type));

    void OpenMainStory(Node? clicked) => OpenList(Main);

    void OpenSideStory(Node? clicked) => OpenList(Side);

    void OpenList(int type)
    {
        Sound.Click();
        Scene.PushBack(CloseStoryList);
        ShowList(true);
        r_story[] stories = [.. Stories(type)];
        foreach ((int i, StoryButtonCtr row) in buttonList.Index())
        {
            // Rows beyond the shelf's stories are hidden but keep their old content until they are
            // needed again.
            row.Node.Active = i < stories.Length;
            if (i < stories.Length) row.Init(stories[i], this);
        }
        Child<Table>("StoryList/ScrollView/Grid").LayOut();
        Child<Scroll>("StoryList/ScrollView").Reset();
        // Comes after the rows are filled, since Init chooses the pictures, and takes only the
        // rows in use.
        Sprite.DecodeAhead(buttonList.Take(stories.Length).Select(row => row.Child<Sprite>("Picture")));
    }

    /// <summary>
    /// The inner assignment yields its value, so exactly one of shelves and list is active.
    /// </summary>
    void ShowList(bool shown) => Child("Select").Active = !(Child("StoryList").Active = shown);

    /// <summary>Opens a story's two pictures with what they tell.</summary>
    public void OpenStoryPopup(r_story _r_story)
    {
        Scene.PushBack(CloseStoryPopup);
        Sound.Click();
        Child("StoryPopup").Active = true;
        Table table = Child<Table>("StoryPopup/ScrollView/Table");
        for (int page = 1; page <= 2; page++)
        {
            Sprite picture = table.Node.Child<Sprite>($"Picture{page}");
            ShowPicture(picture, _r_story, page);
            picture.MakePixelPerfect();
            // The text's key is built from story and page, such as STORY_7_1.
            picture.Node.Child<Label>("Text").Text = Message.GetMessage($"STORY_{_r_story.Story_Id}_{page}");
        }
        table.LayOut();
        Child<Scroll>("StoryPopup/ScrollView").Reset();
    }

    /// <summary>The cross: from the list back to the shelves, and from there out.</summary>
    void ClosePopup(Node? clicked)
    {
        if (Child("StoryList").Active) CloseStoryList(clicked);
        else Close(clicked);
    }

    void CloseStoryList(Node? clicked)
    {
        Sound.Click();
        // The cross leads here too, so the entry has to go, or a later press of the back button
        // would still find it.
        Scene.BackButtonList.Remove(CloseStoryList);
        ShowList(false);
    }

    protected override void Close(Node? clicked)
    {
        base.Close(clicked);
        // Rewards may have been taken in the book, so the marks outside are checked again.
        Scene.uiManager!.NewMarkCheck();
    }

    void CloseStoryPopup(Node? clicked)
    {
        Scene.BackButtonList.Remove(CloseStoryPopup);
        Sound.Click();
        Child("StoryPopup").Active = false;
    }
}
