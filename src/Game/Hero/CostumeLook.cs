namespace Game;

/// <summary>What heroes look like in what they wear.</summary>
public static class CostumeLook
{
    /// <summary>
    /// A hero in his costume, a new figure each time. It is cut for his gender, whichever of the two he owns; who wears nothing that is known
    /// wears the plain one.
    /// </summary>
    /// <param name="worn">The costume with that mark.</param>
    public static SkeletonData Of(int gender, p_costume? worn) =>
        Cut(Data.r_costume_list.Find(c => c.costume_id == worn?.Costume_Id)?.origin_id ?? 0, gender) ?? Cut(Ids.BaseCostume, gender) ?? StandIn.New();

    /// <summary>The player's own hero.</summary>
    public static SkeletonData Own() => Of(Data.p_account.gender, Worn);

    /// <summary>What the player wears; none for nothing.</summary>
    public static p_costume? Worn => Data.p_costume_list.Values.FirstOrDefault(c => c.Wear == 1);

    static SkeletonData? Cut(int origin, int gender) => Data.r_costume_list.Find(c => c.origin_id == origin && c.gender == gender) is { } costume
        ? LoadAssetBundle.GetSkeletonData("Costume", $"{costume.costume_id}") : null;
}
