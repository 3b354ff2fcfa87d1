using System.Collections;
using System.Globalization;

namespace Engine;

/// <summary>
/// Plays the game as a player would, one step a line:
/// <code>
/// wait SECONDS          game time
/// until PATH            until the node is shown; 60 seconds of game time at most
/// click PATH            through the real hit test
/// tap PATH              the same as soon as it stands still and a touch reaches it, with the patience of "until"
/// press PATH SECONDS
/// drag PATH DX DY       y up
/// type TEXT             \n is the Enter key
/// back                  the back key
/// shot FILE.png         the screen, 1080 wide
/// tree FILE.txt         the visible nodes with their texts
/// quit
/// </code>
/// A path begins anywhere in the tree: <c>ScrollView/Table/PF_Quest#3/ButtonLevelUp</c>, where #3 means the third of that name. Empty lines
/// and those that begin with # are passed over.
/// </summary>
public sealed partial class Script(Host host, IEnumerable<string> lines)
{
    const double MostPatience = 60;
    string rest = "";

    /// <summary>The line that could not be done, and why; none while all is well.</summary>
    public string? Error { get; private set; }

    /// <summary>Plays a script to its end in a game without a window; a step that can't be done is an exception.</summary>
    public static void Play(Host host, string steps)
    {
        var script = new Script(host, steps.Split('\n'));
        Routine running = host.Routines.Start(script.Run());
        host.RunUntil(() => !running.IsRunning);
        if (script.Error != null) throw new InvalidOperationException(script.Error);
    }

    /// <summary>The script as a task, for <see cref="Routines.Start"/>.</summary>
    public IEnumerator Run()
    {
        int number = 0;
        foreach (string line in lines)
        {
            number++;
            string text = line.Trim();
            if (text == "" || text[0] == '#') continue;
            IEnumerator? step = null;
            try
            {
                (string verb, rest) = text.Split(' ', 2, StringSplitOptions.TrimEntries) is [var first, var others] ? (first, others) : (text, "");
                step = Begin(verb);
            }
            catch (StepFailed e) { Error = Say(number, text, e); }
            while (Error == null && step != null)
            {
                try
                {
                    if (!step.MoveNext()) break;
                }
                catch (StepFailed e)
                {
                    Error = Say(number, text, e);
                    break;
                }
                yield return step.Current;
            }
            if (Error != null) yield break;
        }
    }

    static string Say(int number, string text, StepFailed why) => $"line {number}, \"{text}\": {why.Message}";

    IEnumerator? Begin(string verb) => verb switch
    {
        "wait" => Pause(TakeNumber()),
        "until" => Until(rest),
        "click" => Press(0),
        "tap" => Tap(),
        "press" => Press(TakeNumber()),
        "drag" => Drag(),
        "type" => Type(rest),
        "back" => Send(new(InputKind.Back)),
        "shot" => Shoot(rest),
        "tree" => Write(rest),
        "quit" => Quit(),
        _ => throw new StepFailed("there is no such step"),
    };

    /// <summary>Takes a number from the end of the line.</summary>
    float TakeNumber()
    {
        int at = rest.LastIndexOf(' ');
        if (!float.TryParse(rest.AsSpan(at + 1), CultureInfo.InvariantCulture, out float number)) throw new StepFailed("a number is missing");
        rest = rest[..Math.Max(at, 0)].TrimEnd();
        return number;
    }

    sealed class StepFailed(string why) : Exception(why);
}
