/*
 * Loads each project's assembly by name and fails if it references one of the program's own
 * assemblies that its row doesn't allow.
 */
namespace Tests;

/// <summary>The arrows between the projects: who may use whom.</summary>
public class LayeringTests
{
    [Theory]
    [InlineData("Model", "")]
    [InlineData("Engine", "")]
    [InlineData("Game", "Model Engine")]
    [InlineData("Server", "Model")]
    [InlineData("Studio", "Model Engine")]
    public void A_project_uses_only_what_lies_below_it(string project, string allowed)
    {
        string[] own = ["Model", "Engine", "Game", "Server", "Studio", "TavinRise"];
        var used = System.Reflection.Assembly.Load(project).GetReferencedAssemblies()
            .Select(a => a.Name!).Intersect(own);
        // An empty list splits into one empty string, which matches no assembly.
        Assert.Empty(used.Except(allowed.Split(' ')));
    }
}
