/*
 * Draws one builder's card from the game data. Init finds the builder's rows by his id and
 * switches the card between locked and owned; an owned card then shows either an offer or a job
 * under way or finished. It can be called again at any time, as BuilderPopupCtr does after each
 * result event, and the card calls it itself when a countdown ends. ShowBuilder also fills r_build
 * and r_builder_effect, which the click handlers in the other half of the class read later.
 */
using System.Collections;
using SkiaSharp;

namespace Game;

// How a builder's card looks in each of its states.
public sealed partial class BuilderCtr
{
    static readonly SKColor defaultColor = new(11, 106, 160), buildColor = new(204, 76, 79), Short = new(41, 37, 38), Grey = new(128, 128, 128);

    static readonly string[] Buttons = ["ButtonCancel", "ButtonNowComplete", "ButtonComplete", "ButtonStart", "ButtonBuy"];

    Routine? countdown;

    public void Init(r_builder r_builder)
    {
        // A countdown from an earlier call would otherwise go on writing to the time label and
        // redraw the card at the old end.
        countdown?.Stop();
        this.r_builder = r_builder;
        p_builder = Data.p_builder_list.Find(builder => builder.builder_id == r_builder.builder_id);
        p_build_effect = Data.p_build_effect_list.Find(job => job.builder_id == r_builder.builder_id);

        bool isOwned = p_builder != null;
        // All five buttons go off first, so each branch below only has to switch on what its own
        // state needs.
        foreach (string button in Buttons) Child(button).Active = false;
        Child("Lock").Active = !isOwned;
        Child("Effect").Active = Child("LabelStep").Active = Child("ButtonEnhance").Active = Child("Info").Active = isOwned;
        Child("CompleteInfo").Active = false;
        // A builder who isn't owned has no row, and is shown at level 1.
        Child<Label>("LabelTitle").Text = $"Lv.{p_builder?.enhance_lv ?? 1} {Message.GetMessage(r_builder.builder_name_tk)}";
        if (isOwned) ShowBuilder();
        else ShowLock();
    }

    void ShowLock()
    {
        bool able = Data.GetMarkItemAmount(r_builder.buy_cost) >= r_builder.buy_cost_count;
        Node buy = Child("ButtonBuy");
        // The player's level decides whether the button is there at all; the amount held only
        // changes its look, and Buy checks it again.
        buy.Active = Data.p_account.Player_Level >= r_builder.open_lv;
        Child<Label>("Lock/Label").Text = buy.Active ? Message.GetMessage("BUILDER_BRINGS") : Message.GetMessage("PLAYER_LEVEL_CONDTIOIN", [$"{r_builder.open_lv}"]);
        buy.Get<Sprite>().Image = able ? "enhance_btn" : "character_btn1_off";
        buy.Child<Label>("Label").Text = $"x{r_builder.buy_cost_count}";
        buy.Child<Label>("Label").Colour = able ? BuildPieces.Ink : BuildPieces.Lack;
    }

    void ShowBuilder()
    {
        p_build_effect job = p_build_effect!;
        r_build = BuildPieces.Building(job)!;
        r_builder_effect = BuildPieces.Level(p_builder!.enhance_lv)!;
        (Child<Label>("Effect/LabelEffect1").Text, Child<Label>("Effect/LabelEffect2").Text) = BuildPieces.Effects(r_builder_effect);
        Child<Label>("LabelStep").Text = Message.GetMessage($"build_id_{r_build.build_id}", [$"{job.step_id}"]);

        (string name, string value) = BuildPieces.Effect(job.effect_id, job.effect_value);
        Child<Sprite>("Info/SpriteGetEffect").Image = $"{job.effect_id}";
        Child<Label>("Info/LabelGetEffect").Text = $"{name} {value}";
        Child<Label>("CompleteInfo/Label").Text = $"{name}\n{value}";
        Child<Sprite>("Info/SpriteMaterial").Image = $"{r_build.cost}";
        Child<Label>("Info/LabelMaterial").Text = $"x{Material}";
        // Greying changes the picture only. Taps still arrive, and Change ignores them unless the
        // job is idle.
        foreach (string change in (ReadOnlySpan<string>)["Info/ButtonMaterialChange", "Info/ButtonGetEffectChange"])
            Child<Sprite>(change).Colour = IsIdle ? SKColors.White : Grey;
        if (IsIdle) ShowOffer();
        else ShowWork(job.complete_time);
    }

    void ShowOffer()
    {
        bool able = Data.GetMarkItemAmount(r_build.cost) >= Material;
        Child<Label>("Info/LabelMaterial").Colour = able ? defaultColor : Short;
        Child<Label>("Info/LabelTime").Colour = defaultColor;
        Child<Label>("Info/LabelTime").ShowHours(BuildPieces.Seconds(r_build, r_builder_effect));
        Child("ButtonStart").Active = true;
        Child<Sprite>("ButtonStart").Image = able ? "enhance_btn" : "character_btn1_off";
        Child<Label>("ButtonStart/Label").Colour = able ? BuildPieces.Ink : BuildPieces.Lack;
    }

    void ShowWork(DateTime endTime)
    {
        // The job stays marked as running until it is collected, so the server's time tells work
        // from a finished build. At exactly the end time it counts as finished.
        bool isFinished = Data.serverTime.Reset_Time >= endTime;
        Child("Info").Active = Child("ButtonNowComplete").Active = !isFinished;
        Child("CompleteInfo").Active = Child("ButtonComplete").Active = isFinished;
        Child<Label>("Info/LabelTime").Colour = buildColor;
        Child<Label>("Info/LabelMaterial").Colour = Child<Label>("Info/LabelGetEffect").Colour; // it is paid
        // A hidden card starts no countdown; the next Init on a shown card does.
        if (!isFinished && Node.IsShown) countdown = Run(WaitForEnd(endTime));
    }

    IEnumerator WaitForEnd(DateTime endTime)
    {
        yield return Child<Label>("Info/LabelTime").CountDown(endTime);
        // Drawing the card anew swaps the button that costs something for the free one.
        Init(r_builder); // nobody shall pay now
    }
}
