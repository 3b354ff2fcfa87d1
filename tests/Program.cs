/*
 * Starts the test executable in one of four modes chosen from the arguments: one watched fight, a
 * far server, a measuring run or, when nothing else matches, the test run. The first two return
 * early; the other two first raise the thread pool's minimum and update the content. A measuring
 * run finds its methods by reflection, and its result becomes the exit code: 0 when all goals were
 * met, 1 when a value was short or a method threw, 2 when a name was unknown.
 */
using System.Globalization;
using System.Reflection;
using Studio;
using Xunit.MicrosoftTestingPlatform;

namespace Tests;

static class Program
{
    static Task<int> Main(string[] args)
    {
        // Taken before measuring replaces Console.Out with a null writer, so the results still
        // reach the terminal while the game's own output is dropped.
        TextWriter lines = Console.Out;
        if (args is [PlayMeasures.Fight, var profile, var width, var height])
        {
            lines.WriteLine(PlayMeasures.Watch(profile, int.Parse(width, CultureInfo.InvariantCulture), int.Parse(height, CultureInfo.InvariantCulture)));
            return Task.FromResult(0);
        }
        if (args is [FarServer.Command, ..])
        {
            FarServer.Serve(args[1..], lines);
            return Task.FromResult(0);
        }
        // Tests hold their threads while their games wait for answers, which need some too.
        ThreadPool.SetMinThreads(64, 64);
        bool measures = args is ["measure", ..];
        if (measures) Console.SetOut(TextWriter.Null);
        ContentBuild.UpdateForTests();
        return measures ? Task.FromResult(Measure(args[1..], lines)) : TestPlatformTestFramework.RunAsync([.. args, "--fail-warns", "on"], SelfRegisteredExtensions.AddSelfRegisteredExtensions);
    }

    /// <summary>
    /// Runs the public methods of <c>tests/Measure</c> that give measured values: all but the long ones, or those whose names begin like one given. Prints a line for
    /// each value: name, value, goal, "ok" or "short".
    /// </summary>
    static int Measure(string[] names, TextWriter lines)
    {
        var all = typeof(Program).Assembly.GetTypes().Where(t => t.Name.EndsWith("Measures", StringComparison.Ordinal))
            .SelectMany(t => t.GetMethods(BindingFlags.Public | BindingFlags.Static))
            .Where(m => m.ReturnType == typeof(IEnumerable<(string, double, string, bool)>) && m.GetParameters().Length == 0).ToList();
        static bool IsLong(MethodInfo m) => m.GetCustomAttribute<TraitAttribute>() is { Name: "Length", Value: "long" };
        string Names(bool isLong) => string.Join(' ', all.Where(m => IsLong(m) == isLong).Select(m => m.Name.ToLowerInvariant()).Order());
        string help = $"""
            ./measure          prints what the program costs, a line for each value, in a few minutes
            ./measure NAME...  only what begins so

            {Names(isLong: false)}

            These take minutes to hours, and run only when they are named:
            {Names(isLong: true)}
            """;
        if (names is ["--help"])
        {
            lines.WriteLine(help);
            return 0;
        }
        // Names are checked before anything runs, so a typing error stops the whole run at once
        // instead of after minutes of measuring.
        string[] unknown = [.. names.Where(n => !all.Exists(m => IsNamed(m, n)))];
        if (unknown.Length > 0)
        {
            lines.WriteLine($"There is no measure {string.Join(", ", unknown)}.\n\n{help}");
            return 2;
        }
        bool isShort = false;
        // A given name is a prefix and selects long measures too; only a run without names leaves
        // them out.
        foreach (MethodInfo measure in all.Where(m => names.Length == 0 ? !IsLong(m) : names.Any(n => IsNamed(m, n))))
        {
            try
            {
                // Lines are printed while the sequence is enumerated, so values that came before
                // an exception stay visible.
                foreach (var (name, value, goal, ok) in (IEnumerable<(string, double, string, bool)>)measure.Invoke(null, null)!)
                {
                    lines.WriteLine(string.Create(CultureInfo.InvariantCulture, $"{name,-50} {value,10:0.###}   {goal,-16} {(ok ? "ok" : "short")}"));
                    isShort |= !ok;
                }
            }
            catch (Exception e)
            {
                // Invoke wraps what the method throws, but an iterator's body runs only in the
                // loop and throws unwrapped. Both cases are covered here, and the next measure
                // still runs.
                lines.WriteLine($"{measure.Name} could not be measured: {(e.InnerException ?? e).Message}");
                isShort = true;
            }
        }
        return isShort ? 1 : 0;
    }

    static bool IsNamed(MethodInfo measure, string name) => measure.Name.StartsWith(name, StringComparison.OrdinalIgnoreCase);
}
