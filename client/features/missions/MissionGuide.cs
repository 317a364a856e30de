/*
 * Turns the type string of a mission into a short hint and into the screen where it can be done.
 * The two lookups are separate and each has its own fallback: a type that neither knows gets an
 * empty hint and leads to the tour window. A new type that isn't done in a match therefore needs
 * an entry in both.
 */
namespace Quorvale;

/// <summary>How each kind of mission is done, and where. Nobody is asked for something that he cannot find.</summary>
public static class MissionGuide
{
    /// <summary>Most of them are done in a match.</summary>
    private static readonly Dictionary<string, string> Ways = new()
    {
        ["user_runs_scored"] = "All your team's runs count",
        ["scored_4"] = "Along the ground, in a gap",
        ["scored_6"] = "SHIFT lifts the ball",
        ["opponent_wicket"] = "Bowled, caught or run out",
        ["bowl_x_dot_ball"] = "Balls they don't score off",
        ["play_x_match_day"] = "Won or lost, all count",
        ["batsmen_ability_activated"] = "Press F, once per batter",
        ["bowler_ability_activated"] = "Press F, once per bowler",
        ["hit_x_run_with_better_ability"] = "Press F before your shot",
        ["bowl_2_overs_without_extra_run"] = "No wides, no no-balls",
        ["hit_x_sixes"] = "SHIFT lifts the ball",
        ["run_between_wkt"] = "SPACE, while the ball rolls",
        ["emoji_send"] = "The smiley above the field",
        ["squad_manage"] = "Go there, swap two cards",
        ["bowl_special_delivery"] = "Stop the needle on violet",
        ["academy_open"] = "Click here to go there",
        ["lb_rank_check"] = "Click here to go there",
        ["trophy_road_open"] = "Click here to go there",
    };

    /// <summary>
    /// A type without an entry gives an empty string, as "inventory_change_legend_costume" does,
    /// though WhereToDo has a window for it.
    /// </summary>
    public static string HowToDo(string what) => Ways.GetValueOrDefault(what, "");

    public static void GoAndDo(string what)
    {
        // The squad is reached through its own call; WhereToDo has no case for it and would answer
        // with the tour window.
        if (what == "squad_manage") SquadWindow.CallIndoors();
        else Doors.Open(WhereToDo(what));
    }

    /// <summary>
    /// Match missions have no case of their own: "scored_6" falls through to the tour window.
    /// </summary>
    private static UIController.UIWindowName WhereToDo(string what) => what switch
    {
        "academy_open" => UIController.UIWindowName.AcademyV2Window,
        "inventory_change_legend_costume" => UIController.UIWindowName.CustomizationWindow,
        "lb_rank_check" => UIController.UIWindowName.LeagueRankingControllerWindow,
        "trophy_road_open" => UIController.UIWindowName.TrophyRoadWindow,
        _ => UIController.UIWindowName.TourWindow,
    };
}
