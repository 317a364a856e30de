/*
 * Builds the line about the ability of each legend in the table and collects those that reach down
 * over the player's own key.
 */
using Quorvale.Engine;

namespace Quorvale.Tests;

/// <summary>What one reads of the rival's ability stands above the key of one's own, in every way to bat.</summary>
public sealed class RivalLineTests
{
    [Fact]
    public void No_ability_of_a_rival_is_told_over_the_players_own_key()
    {
        using var game = HeadlessHost.Start();
        BackendTables.Tell();
        BackendTables.TellOfLegends();
        var sheet = new Canvas("match");
        var key = new AbilityKey(sheet, "fire") { Place = AbilityOffer.UsualPlace };
        var covered = new List<string>();
        foreach (var entry in Tables.Get<LegendEntry[]>("legends"))
        {
            var legend = Legends.Get(entry.Id);
            var line = new RivalEffectLine(sheet, "THIS BALL", AbilityEntry.All[legend.mAbilityType].Answer,
                [new RivalEffect(legend.mCharacterName, legend.abilityName, legend.abilityDescription)], static () => { });
            // Y grows upwards here: a line with its middle at 300 and a height of 100 ends at 250,
            // and the key may reach up to just there.
            if (line.Middle.Y - line.Height / 2 < key.Middle.Y + key.Height / 2) covered.Add($"{legend.abilityName}: {line.Height:0}");
        }
        Assert.Empty(covered);
    }
}
