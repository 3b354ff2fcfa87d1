/*
 * Runs the popup that redraws a builder's job, with the subclasses supplying the events, prices,
 * request and the way a job is shown. Init subscribes to the opening event, whose values bring the
 * builder, his level's row and his job; these fields are used by everything after it. A button
 * leads to Change, which checks the balance, asks the server and, on code 1, shows the old job
 * beside the new one. The popup stays open, so the new job is the starting point of the next
 * change.
 */
using System.Numerics;

namespace Game;

/// <summary>Has something about an idle builder's job drawn anew, as often as the player likes: once a day for nothing, then for either of two prices.</summary>
public abstract class BuildChangePopup : ScreenPopup, IBuildPopup, IRenewed
{
    /// <summary>
    /// Filled by the opening event before the first ShowJob, since the material popup needs it to
    /// work out amounts.
    /// </summary>
    protected r_builder_effect r_builder_effect { get; private set; } = null!;

    p_builder p_builder = null!;
    p_build_effect p_build_effect = null!;

    protected abstract EVENT_TYPE Opening { get; }

    protected abstract EVENT_TYPE Result { get; }

    /// <summary>Whether today's free change is used.</summary>
    protected abstract bool IsUsed { get; }

    /// <summary>
    /// Needs exactly two entries in button order: the first belongs to ButtonComplete2, the second
    /// to ButtonComplete3.
    /// </summary>
    protected abstract (int Item, int Count)[] Prices { get; }

    /// <summary>
    /// cost_amount is what is left of the item after paying, not the price; for the free change
    /// both it and cost_id are 0.
    /// </summary>
    protected abstract ServerRequest Ask(int builder_id, int cost_id, BigInteger cost_amount, Action<int> done);

    protected abstract void ShowJob(Node value, p_build_effect job);

    /// <summary>
    /// Has to be called before the opening event is posted, as nothing else here shows the popup.
    /// </summary>
    public void Init() => Events.AddListener(Opening, (_, _, values) =>
    {
        (r_builder_effect, p_builder, p_build_effect) = ((r_builder_effect)values[1]!, (p_builder)values[2]!, (p_build_effect)values[3]!);
        Show();
        ShowJob(Child("Before/Value"), p_build_effect);
        (Child("After/Value").Active, Child("After/LabelMessage").Active) = (false, true);
        ShowButtons();
        Sound.Click();
    });

    protected override void OnCreated()
    {
        OnClick("Close", Close);
        OnClick("ButtonComplete", button => Change(button!, 0, 0));
        // Prices is read at the click, so the amounts are those that Data holds then.
        OnClick("ButtonComplete2", button => Change(button!, Prices[0].Item, Prices[0].Count));
        OnClick("ButtonComplete3", button => Change(button!, Prices[1].Item, Prices[1].Count));
    }

    public void Renew() => ShowButtons();

    void ShowButtons()
    {
        // The free button and the paid ones exclude each other: either the first is shown or the
        // other two.
        Child("ButtonComplete").Active = !IsUsed;
        foreach ((int i, (int item, int count)) in Prices.Index())
        {
            // Index 0 leads to ButtonComplete2 and index 1 to ButtonComplete3.
            Node button = Child($"ButtonComplete{i + 2}");
            button.Active = IsUsed;
            button.ShowPrice(item, count, $"x{count}");
        }
    }

    /// <param name="item">0 for the free change.</param>
    void Change(Node button, int item, int count)
    {
        Sound.Click();
        // Owning 30 at a price of 20 sends 10; owning 15 gives -5 and ends on the next line. The
        // free change skips the balance.
        BigInteger left = item == 0 ? 0 : Data.GetMarkItemAmount(item) - count;
        if (left < 0) return;
        Ask(p_builder.builder_id, item, left, code =>
        {
            if (code != 1) return;
            // Kept for the left side, because the field is about to take the new job.
            p_build_effect before = p_build_effect;
            // Looked up anew by builder, since the answer may have put another object in the list.
            // The builder must still have a job there.
            p_build_effect = Data.p_build_effect_list.Find(job => job.builder_id == p_builder.builder_id)!;
            Events.PostNotification(Result, this);
            ShowJob(Child("Before/Value"), before);
            ShowJob(Child("After/Value"), p_build_effect);
            (Child("After/Value").Active, Child("After/LabelMessage").Active) = (true, false);
            Child("After/Value").Bounce();
            // The free change may now be used and the balance smaller, so both the choice of
            // buttons and their colours can differ.
            ShowButtons();
            Host.Input.Meant = Node; // nobody throws away what he hasn't seen yet
        }).Frees(button);
    }
}

/// <summary>Another building, which takes another material.</summary>
public sealed class BuildMaterialChangePopup : BuildChangePopup
{
    protected override EVENT_TYPE Opening => EVENT_TYPE.BUILD_MATERIAL_CHANGE_POPUP_OPEN;

    protected override EVENT_TYPE Result => EVENT_TYPE.BUILD_MATERIAL_CHANGE_RESULT;

    /// <summary>
    /// Read from Data on each call, which lets ShowButtons switch to the paid buttons as soon as
    /// the flag is 1.
    /// </summary>
    protected override bool IsUsed => Data.p_build_change_free.material == 1;

    protected override (int Item, int Count)[] Prices =>
        [(Data.r_build_change.material_change_cost1, Data.r_build_change.material_change_cost1_count), (Data.r_build_change.material_change_cost2, Data.r_build_change.material_change_cost2_count)];

    protected override ServerRequest Ask(int builder_id, int cost_id, BigInteger cost_amount, Action<int> done) => Requests.ChangeBuildMaterial(builder_id, cost_id, cost_amount, done);

    protected override void ShowJob(Node value, p_build_effect job)
    {
        // The job's build_id and step_id must match a row of r_build_list; the lines below rely on
        // finding it.
        r_build building = BuildPieces.Building(job)!;
        value.Child<Sprite>("Sprite").Image = $"{building.cost}";
        // The amount depends on the builder's level and the player's cost bonus, so it can differ
        // from the building's basic one.
        value.Child<Label>("Label").Text = $"x{BuildPieces.Material(building, r_builder_effect)}";
    }
}

/// <summary>Another effect.</summary>
public sealed class BuildGetEffectChangePopupCtr : BuildChangePopup
{
    protected override EVENT_TYPE Opening => EVENT_TYPE.BUILD_STAT_CHANGE_POPUP_OPEN;

    protected override EVENT_TYPE Result => EVENT_TYPE.BUILD_STAT_CHANGE_RESULT;

    protected override bool IsUsed => Data.p_build_change_free.effect == 1;

    protected override (int Item, int Count)[] Prices =>
        [(Data.r_build_change.stat_change_cost1, Data.r_build_change.stat_change_cost1_count), (Data.r_build_change.stat_change_cost2, Data.r_build_change.stat_change_cost2_count)];

    protected override ServerRequest Ask(int builder_id, int cost_id, BigInteger cost_amount, Action<int> done) => Requests.ChangeBuildGetEffect(builder_id, cost_id, cost_amount, done);

    protected override void ShowJob(Node value, p_build_effect job)
    {
        value.Child<Sprite>("Sprite").Image = $"{job.effect_id}";
        (value.Child<Label>("LabelTitle").Text, value.Child<Label>("Label").Text) = BuildPieces.Effect(job.effect_id, job.effect_value);
    }
}
