using Quorvale.Engine;

namespace Quorvale.Tests;

/// <summary>What stands before the first start: nobody gets in who has not agreed.</summary>
public static class Doorstep
{
    /// <summary>Ticks what the welcome asks for; anywhere else it does nothing.</summary>
    public static void Agree()
    {
        foreach (var toggle in Game.All<Toggle>().Where(static each => each is { Name: "age" or "accept", IsActive: true, IsOn: false }).ToArray())
            toggle.Click();
    }
}
