/*
 * Ties the owner's requests to the methods that answer them, one On for each route. A handler such
 * as Payments.Book takes the call and the request and gives back the response. The page in
 * OwnersPage keeps its own list, so a route added here can be asked for but has no form until All
 * has an errand for it.
 */
using Api;

namespace Quorvale.Backend;

internal sealed partial class RouteBook
{
    /// <summary>What only whoever runs this backend may ask for.</summary>
    private void AddOwner()
    {
        On(Routes.AddInboxMessages, Letters.Send);
        On(Routes.AddBulkInboxMessages, Letters.SendToMany);
        On(Routes.StoreCustomMessage, Notices.Keep);
        On(Routes.SendPushNotification, Notices.Send);
        On(Routes.CreateEvent, EventBook.Create);
        On(Routes.AddBotsAndPlay, EventBook.Invite);
        On(Routes.GenerateEventRewards, EventBook.Settle);
        On(Routes.CreateEventTeamBot, Events.SetTeam);
        // Goes to SetTeam like the route above, and is the only one here for which the owner's
        // page has no form.
        On(Routes.UploadEventTeamBot, Events.SetTeam);
        On(Routes.UpdateEventTeamBot, Events.ChangeTeam);
        On(Routes.CreateLeague, Leagues.Create);
        On(Routes.AddPlayerToSpecificLeague, Leagues.Place);
        On(Routes.CreateLeaderBoard, Boards.Create);
        On(Routes.AddLeaderboardRecord, Boards.Add);
        On(Routes.DeleteLeaderboardRecord, Boards.Delete);
        On(Routes.CreateSeason, Boards.Create);
        On(Routes.AddSeasonRecord, Boards.Add);
        On(Routes.DeleteSeasonRecord, Boards.Delete);
        On(Routes.CreateMission, Missions.Renew);
        On(Routes.CreateBattlePass, BattlePass.Create);
        On(Routes.UpdateBattlePass, BattlePass.Change);
        On(Routes.GetBowlingBotData, Bots.TeamsOf);
        On(Routes.SetDynamicBowlingBotData, Bots.SetTeam);
        On(Routes.SetDynamicScoreData, Bots.SetScore);
        On(Routes.SetPersonalisedScoreData, Bots.SetPersonalScore);
        On(Routes.DeleteDynamicBotData, Bots.Delete);
        On(Routes.UpdateBotNamesInRedis, Bots.TakeNames);
        On(Routes.UpdateBotConfigTourWise, Bots.SetBatting);
        On(Routes.UpdateGameConfig, GameSettings.Change);
        On(Routes.PaymentCallback, Payments.Book);
        On(Routes.UserDeletionCallback, Payments.Delete);
    }
}
