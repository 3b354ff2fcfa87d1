using System.Globalization;
using System.Numerics;
using SkiaSharp;

namespace Game;

/// <summary>What the screens of the hide-out show alike.</summary>
static class BuildPieces
{
    public static readonly SKColor Ink = new(93, 43, 1), Lack = new(212, 44, 44);

    /// <summary>The companions whose looks the builders have, in their order.</summary>
    public static readonly string[] Figures = ["111001", "121001", "121002"];

    /// <summary>Whether a builder waits for a job, or with a finished one.</summary>
    public static bool Wait
    {
        get
        {
            if (Data.p_account.Player_Level < BuildRule.FirstLevel) return false;
            foreach (p_build_effect job in Data.p_build_effect_list)
                if (job.CheckComplete(BuildRule.Idle) || job.CheckComplete(BuildRule.Running) && job.CheckEndTime(Data.serverTime.Reset_Time)) return true;
            return false;
        }
    }

    /// <summary>How many builds are complete.</summary>
    public static int Built => Data.p_build_effect_value_list.Sum(effect => effect.Build_Count);

    /// <summary>The hide-out's step, and how many builds lead to the next one; none at the last step.</summary>
    public static (int Step, int? Next) HideOutStep
    {
        get
        {
            int step = Data.r_hideout_step_list.FindIndex(row => row.build_count > Built);
            return step < 0 ? (8, null) : (step, Data.r_hideout_step_list[step].build_count);
        }
    }

    /// <summary>Shows the hide-out as it is at a step.</summary>
    public static void ShowRoom(this Sprite picture, int step)
    {
        picture.Atlas = LoadAssetBundle.Ins.GetAtlas("Myroom", $"myroom{step}Atlas");
        picture.Image = $"myroom{step}";
    }

    public static r_build? Building(p_build_effect job) => Data.r_build_list.Find(row => row.build_id == job.build_id && row.build_lv == job.step_id);

    public static r_builder_effect? Level(int level) => Data.r_builder_effect_list.Find(row => row.builder_lv == level);

    public static int Material(r_build building, r_builder_effect level) =>
        BuildRule.Material(building, level, Common.OptionValueSum(OPTION.SHELTER_BUILDING_MATERIAL_COST_DOWN));

    public static int Seconds(r_build building, r_builder_effect level) =>
        BuildRule.Seconds(building, level, Common.OptionValueSum(OPTION.SHELTER_BUILDING_TIME_DOWN));

    /// <summary>The name of a bonus, and a value of it with its unit.</summary>
    public static (string Name, string Value) Effect(int effect_id, int value) => Data.r_option_list.Find(o => (int)o.option_id == effect_id) is { } option
        ? (Message.GetMessage(option.option_text_tk), value + Common.OptionUnit(option))
        : ("", "");

    /// <summary>Shows what a builder's level gives, line by line, with what the player's bonuses add.</summary>
    public static (string First, string Second) Effects(r_builder_effect level)
    {
        return (Line(level.effect_1, level.effect_1_value, OPTION.SHELTER_BUILDING_TIME_DOWN),
            Line(level.effect_2, level.effect_2_value, OPTION.SHELTER_BUILDING_MATERIAL_COST_DOWN));

        static string Line(int effect_id, float value, OPTION bonus)
        {
            float sum = value + Num.OptionValueConversionFloat(Common.OptionValueSum(bonus));
            return string.Create(CultureInfo.InvariantCulture, $"{Effect(effect_id, 0).Name} {sum:G7}%");
        }
    }

    /// <summary>Shows a price on its button; without enough of it the button is grey.</summary>
    /// <param name="amount">As it is written.</param>
    public static void ShowPrice(this Node button, int item, BigInteger count, string amount)
    {
        bool able = Data.GetMarkItemAmount(item) >= count;
        button.Get<Sprite>().Image = able ? "enhance_btn" : "character_btn1_off";
        button.Child<Sprite>("Sprite").Image = $"{item}";
        button.Child<Label>("LabelAmount").Text = amount;
        button.Child<Label>("LabelAmount").Colour = button.Child<Label>("Label").Colour = able ? Ink : Lack;
    }
}
