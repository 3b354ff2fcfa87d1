/*
 * A row of the story list, filled by Init and reused for other stories when another shelf opens.
 * Both kinds of story pass through Show, which finds the player's record and sets the marks from
 * it. A tap claims the reward if the New mark is on, then hands the story to the book. Once the
 * server accepts, the row is filled anew and the book checks its marks.
 */
namespace Game;

public sealed partial class StoryCtr
{
    /// <summary>A story in its list. Reading it for the first time pays.</summary>
    public sealed class StoryButtonCtr : Component, IRenewed
    {
        const float Left = -80, BelowNumber = -40;

        StoryCtr? storyCtr;
        r_story r_story = null!;
        p_story? p_story;

        protected override void OnCreated() => Node.Clicked = OpenStoryPopup;

        /// <summary>Shows a story.</summary>
        /// <param name="_storyCtr">None leaves the row in its book.</param>
        public void Init(r_story _r_story, StoryCtr? _storyCtr)
        {
            if (_r_story.story_type == Main) InitDataMain(_r_story, _storyCtr);
            else InitDataSide(_r_story, _storyCtr);
        }

        public void Renew()
        {
            // Fills the row anew only when its mark no longer fits the record. Without a record
            // the comparison is false, so no mark is due.
            if (Child("New").Active != (p_story?.Reward_Type == p_story.Open)) Init(r_story, null);
        }

        /// <summary>A main story has a number, and opens when its chapter has been cleared.</summary>
        public void InitDataMain(r_story _r_story, StoryCtr? _storyCtr)
        {
            Show(_r_story, _storyCtr, BelowNumber);
            Child("TitleNum").Active = true;
            Child<Label>("TitleNum").Text = Message.GetMessage("STORY_NUMBER").Replace("#value", $"{r_story.story_order}");
            // Without a record the story is open only if it needs no chapter, which a
            // need_stage_id of 0 says.
            bool isOpen = p_story is { Reward_Type: p_story.Open or p_story.Taken } || r_story.need_stage_id == 0;
            Child("Lock").Active = !isOpen;
            Node.Touchable = isOpen;
            if (!isOpen) Child<Label>("Lock/Label").Text = Needed();
        }

        public void InitDataSide(r_story _r_story, StoryCtr? _storyCtr)
        {
            Show(_r_story, _storyCtr, 0);
            Child("TitleNum").Active = Child("Lock").Active = false;
            Node.Touchable = true;
        }

        /// <summary>
        /// Must run before the callers read r_story and p_story, which it sets. A null book keeps
        /// the one known before.
        /// </summary>
        void Show(r_story _r_story, StoryCtr? _storyCtr, float titleAt)
        {
            (r_story, storyCtr) = (_r_story, _storyCtr ?? storyCtr);
            p_story = Data.p_story_list.Find(p => p.Story_Id == r_story.Story_Id);
            ShowPicture(Child<Sprite>("Picture"), r_story, 1);
            Child<Label>("Title").Text = Message.GetMessage(r_story.story_name_tk);
            Child("Title").Position = new(Left, titleAt);
            Child<Sprite>("RewardBg/Reward").Image = $"{r_story.Reward_Id}";
            Child<Label>("RewardBg/Count").SetText($"{r_story.Reward_Count}");
            Child("New").Active = p_story?.Reward_Type == p_story.Open;
            Child("Get").Active = p_story?.Reward_Type == p_story.Taken;
        }

        string Needed()
        {
            // need_stage_id is compared with chapter_id, so any stage of that chapter will do: the
            // first one found gives the land and chapter number for the text.
            if (Data.r_stage_list.Find(s => s.chapter_id == r_story.need_stage_id) is not { } stage) return "error : none stage";
            string land = Message.GetMessage(Data.r_continent_list.Find(c => c.continent_id == stage.continent_id)?.continent_name_tk);
            return $"{land}  {stage.chapter}{Message.GetMessage("CHAPTER_CLEAR_OPEN")}";
        }

        void OpenStoryPopup(Node? clicked)
        {
            // The mark itself decides whether there is something to claim. The story opens at
            // once, without waiting for the answer.
            if (Child("New").Active) TakeReward();
            storyCtr?.OpenStoryPopup(r_story);
        }

        void TakeReward()
        {
            // Keeps the tapped story, because the row may show another one by the time the answer
            // comes.
            r_story read = r_story;
            // Sends the new balance, not the gain: 50 held and 10 earned are sent as 60.
            Requests.StoryReward(read.Story_Id, read.Reward_Id, Data.GetMarkItemAmount(read.Reward_Id) + read.Reward_Count, code =>
            {
                // After a refusal the New mark is left as it was, so another tap asks again.
                if (code != 1 || IsDestroyed) return;
                reward_item reward = new(read.Reward_Id, read.Reward_Count, false);
                Scene.uiManager!.getRewardLineCtr?.GetObject(reward);
                Data.CountMission([reward]);
                if (r_story == read) Init(read, null);
                storyCtr?.NewMarkCheck();
            });
        }
    }
}
