namespace Game;

/// <summary>What a companion beside the hero has to say.</summary>
public sealed class FriendCtr : Component
{
    const int BattleLine = 11;

    List<r_voice> r_voice_list = [];
    int unit_id;

    /// <summary>Takes over a companion's lines.</summary>
    public void Init(int _unit_id) => (unit_id, r_voice_list) = (_unit_id, Data.r_voice_list.FindAll(v => v.unit_id == _unit_id && v.type == BattleLine));

    /// <summary>Speaks one of them, if the companion is there and no other one speaks.</summary>
    public void PlayVoice()
    {
        if (!Node.IsShown || r_voice_list.Count == 0) return;
        r_voice line = r_voice_list[Host.Random.Next(r_voice_list.Count)];
        Sound.LoadAndVoiceSFX_OnlyOne(line.voice_id, unit_id, SoundAutoDestroy.SOUND_TYPE.FRIEND);
    }
}
