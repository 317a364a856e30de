using System.Numerics;
using Quorvale.Engine;

namespace Quorvale;

/// <summary>What the match and the screens around it tell the tutorial.</summary>
public sealed class Tutorial_PhyscenemanegerEvents
{
    public event Action? SendRulePopAnalytics;
    public void TriggerSendRulePopAnalytics() => SendRulePopAnalytics?.Invoke();

    public event Action? LobbyForcePLay2;
    public void TriggerLobbyForcePLay2() => LobbyForcePLay2?.Invoke();

    public event Action? OnSquadScreen;
    public void TriggerOnSquadScreen() => OnSquadScreen?.Invoke();

    public event Action<Widget, Vector3, Action>? OnTaptoUpgradeNow;
    public void TriggerOnTaptoUpgradeNow(Widget button, Vector3 place, Action action) => OnTaptoUpgradeNow?.Invoke(button, place, action);

    public event Action<Action>? OnUpgradeSuccess;
    public void TriggerOnUpgradeSuccess(Action action) => OnUpgradeSuccess?.Invoke(action);

    public event Action? OnTaptoUpgradeCard;
    public void TriggerOnTaptoUpgradeCard() => OnTaptoUpgradeCard?.Invoke();

    public event Action? OnTaptoPreUpgradeCard;
    public void TriggerOnTaptoPreUpgradeCard() => OnTaptoPreUpgradeCard?.Invoke();

    public event Action? OnTaptoPreUpgradeNow;
    public void TriggerOnTaptoPreUpgradeNow() => OnTaptoPreUpgradeNow?.Invoke();

    public event Action<string>? OnSquadNameUpdated;
    public void TriggerOnSquadNameUpdated(string name) => OnSquadNameUpdated?.Invoke(name);

    public event Action? ForceClickOnSquadScreenComplete;
    public void TriggerForceClickOnSquadScreenComplete() => ForceClickOnSquadScreenComplete?.Invoke();

    public event Action? ForceClickOnSquadScreen;
    public void TriggerForceClickOnSquadScreen() => ForceClickOnSquadScreen?.Invoke();

    public event Action? OnLobbyScene;
    public void TriggerOnLobbyScene() => OnLobbyScene?.Invoke();

    public event Action? OnClickStartUnlockBtnForChest;
    public void TriggerOnClickStartUnlockBtnForChest() => OnClickStartUnlockBtnForChest?.Invoke();

    public event Action? OnClickUnlock;
    public void TriggerOnClickUnlock() => OnClickUnlock?.Invoke();

    public event Action? OnClaimChestTimeover;
    public void TriggerOnClaimChestTimeover() => OnClaimChestTimeover?.Invoke();

    public event Action? OnClaimChestByGems;
    public void TriggerOnClaimChestByGems() => OnClaimChestByGems?.Invoke();

    public event Action<BoosterPanel>? LobbyForcePlay3;
    public void TriggerLobbyForcePlay3(BoosterPanel panel) => LobbyForcePlay3?.Invoke(panel);

    public event Action? OnStadiumCutscenOver;
    public void TriggerOnStadiumCutscenOver() => OnStadiumCutscenOver?.Invoke();

    public event Action? BowlingTutorialEnd;
    public void TriggerBowlingTutorialEnd() => BowlingTutorialEnd?.Invoke();

    public event Action? BattingTutorialEnd;
    public void TriggerBattingTutorialEnd() => BattingTutorialEnd?.Invoke();

    public event Func<bool>? TutorialComplete;
    public bool TriggerTutorialComplete() => TutorialComplete?.Invoke() ?? false;

    public event Func<float, IEnumerable<Wait>?>? ShowAbilityCommand;
    public IEnumerable<Wait>? TriggerShowAbilityCommand(float fill) => ShowAbilityCommand?.Invoke(fill);

    public event Func<bool>? OnPoniterDown;
    public bool TriggerOnPoniterDown() => OnPoniterDown?.Invoke() ?? false;

    public event Func<bool>? OnPoniterUp;
    public bool TriggerOnPoniterUp() => OnPoniterUp?.Invoke() ?? false;

    public event Action? Reset;
    public void TriggerReset() => Reset?.Invoke();
}
