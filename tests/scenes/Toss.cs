using Quorvale.Engine;

namespace Quorvale.Scenes;

/// <summary>The toss before a match. WON=0 lets the other side win it.</summary>
public sealed class Toss : TestScene
{
    public override void Build()
    {
        PlaceView.Build("Outdoor_Jamaica");
        GroundLook.Over(StadiumName.Outdoor_Jamaica);
        Game.Current.Provide<IMatchOfFlow>(new Captain());
        ScreenController.Instance.InitUIFrame(UIController.UIFor.eInSideGamePlay);
        UIFrame.Instance!.OpenWindow(UIController.UIWindowName.TossWindow, new CustomWindowProperty(Environment.GetEnvironmentVariable("WON") == "0" ? 2 : 1));
    }

    private sealed class Captain : IMatchOfFlow
    {
        public MatchType Kind => MatchType.eOnlineBotMatch;
        public StadiumType Stadium => StadiumType.eOutdoor;
        public bool IsPrivateRoom => false;
        public bool IsForNothing => false;
        public bool ShowsIndoorRules => false;
        public bool WeWonToss => true;
        public PlayerState Side { get; private set; }
        public bool IsAgainstPlayer => false;
        public bool WeWon => false;
        public bool ComesBackFromMatch { get; set; }
        public void ChooseFirst(PlayerState side, bool sendMsg) => Side = side;
        public void LetBotChoose() => Side = PlayerState.eBowlingTeam;
        public void BeginTourMatch() { }
        public void BeginTutorialMatch() { }
        public void InitRequiredDataForBotMatch() { }
    }
}
