using System.Collections;

namespace Game;

/// <summary>Removes a voice when it has played out, and tells who waits for that.</summary>
public sealed class SoundAutoDestroy : Component
{
    /// <summary>Who speaks: a companion in the fight, or one on its own screen.</summary>
    public enum SOUND_TYPE { NONE, FRIEND, DETAIL, ETC }

    public SOUND_TYPE sound_type { get; init; }

    /// <summary>Seconds, however fast the game runs.</summary>
    public float lifeTime { get; init; } = 3;

    protected override void OnCreated()
    {
        Events.AddListener(EVENT_TYPE.BACK_TO_START, (_, _, _) => Node.Destroy());
        Run(Live());
    }

    IEnumerator Live()
    {
        yield return Wait.RealSeconds(lifeTime);
        if (sound_type == SOUND_TYPE.DETAIL) Events.PostNotification(EVENT_TYPE.UNIT_DETAIL_VOICE_FINISH, this);
        if (sound_type == SOUND_TYPE.FRIEND) SoundManager.EndSpeaking();
        Node.Destroy();
    }
}
