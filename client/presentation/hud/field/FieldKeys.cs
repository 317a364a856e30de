using Quorvale.Engine;

namespace Quorvale;

/// <summary>How the bowling side sets its field: two keys step through the fields that its ground knows, a third one lets it place everybody itself.</summary>
public sealed class FieldKeys : MatchPart
{
    private readonly SceneObject stage;
    private readonly MinimapView map;
    private readonly Row fields;
    private readonly Label fieldPresetName;
    private readonly FieldUnlock unlock;
    private CustomFieldWindow? window;

    public RoundKey CustomFieldPresetBtn { get; }

    private FieldPlacement Fielding => mFielderManager.Placement;

    public int GetMaxFieldPresets() => Fielding.Presets.Length;
    public void OnLeftFieldPresetBtnClicked() => Step(-1);
    public void OnRightFieldPresetBtnClicked() => Step(1);

    /// <param name="aBroadCastFieldPreset">The side has chosen it here: whoever bats at another device must see it too.</param>
    public void SetNewFieldPreset(int newPreset, bool aForceResetField, bool aBroadCastFieldPreset)
    {
        if (newPreset == Fielding.currentSelectedPreset && !aForceResetField) return;
        Fielding.SetFieldPreset(newPreset);
        if (aBroadCastFieldPreset) Ball.Moments.Note(BallMoment.FieldChosen);
        SetFieldPresetName();
        map.CancelTweens();
        map.Punch(1.18f, 0.2f);
        map.Flash(IsBowling ? Role.Own : Role.Cherry);
        if (aBroadCastFieldPreset)
            Exchange.OrNull()?.BroadcastFieldPresetToOpponent(newPreset, Fielding.IsCustomFieldPresetClicked, Fielding.CustomFieldPointIndex);
    }

    public void OnClickCustomFieldBtn()
    {
        if (!AtWork.Field.OwnField) return;
        Fielding.IsCustomFieldPresetClicked = true;
        // He moves his men from where they stand in his own field: those whom an ability has brought find free points in it.
        Fielding.SetFieldPreset(Fielding.currentSelectedPreset);
        Ball.Moments.Note(BallMoment.OwnFieldChosen);
        Signals.Get<CustomFieldWindowSignal>().Dispatch(IsOutdoor ? CustomFieldWindowSignal.Outdoor : CustomFieldWindowSignal.Indoor);
    }

    public void EnableFieldPresetButtons()
    {
        mGamePlayUIController.NewKeys.Offer("field", fields);
        // Where there is only one field, there is nothing to step through.
        foreach (var key in fields.Children.OfType<RoundKey>()) key.SetActive(GetMaxFieldPresets() > 1);
        mGamePlayUIController.NewKeys.Offer("own field", CustomFieldPresetBtn);
        // The academy's level says how freely he may place them.
        CustomFieldPresetBtn.Text = $"FIELD {Math.Max(1, UserSession.Instance.AcademyLevel)}";
        SetCustomFieldPresetBtnLockObj(!AtWork.Field.OwnField);
    }

    public void FadeFieldKeys(float to, float seconds)
    {
        foreach (var each in new Widget[] { fields, CustomFieldPresetBtn }) each.FadeTo(to, seconds);
    }

    public void DisableFieldPresetButtons()
    {
        fields.SetActive(false);
        CustomFieldPresetBtn.SetActive(false);
    }

    public void SetCustomFieldPresetBtnLockObj(bool active) =>
        (CustomFieldPresetBtn.Sign, CustomFieldPresetBtn.IsEnabled) = (active ? "lock" : "hand", !active);

    public FieldKeys(MinimapController owner, MinimapView map) : base(owner.sceneManager)
    {
        (stage, this.map) = (owner.Object, map);
        fields = new Row(stage, "field keys") { Place = Place.TopRight(34, 578), Gap = 10 };
        new RoundKey(fields, "left", clicked: OnLeftFieldPresetBtnClicked, radius: 32) { Name = "previous field" };
        fieldPresetName = new Label(fields, "", Style.Tag, Colour.White) { Outline = 5, Drop = 3, Size = new(150, 40), Align = Align.Centre };
        new RoundKey(fields, "right", clicked: OnRightFieldPresetBtnClicked, radius: 32) { Name = "next field" };
        CustomFieldPresetBtn = new RoundKey(stage, "hand", "FIELD", OnClickCustomFieldBtn, 46) { Place = Place.TopRight(130, 656), Name = "own field" };
        unlock = stage.Add<FieldUnlock>(made => made.Match = Match);
        Signals.Get<CustomFieldWindowSignal>().AddListener(OnHandleCustomFieldWindowSignal);
    }

    public void Remove() => Signals.Get<CustomFieldWindowSignal>().RemoveListener(OnHandleCustomFieldWindowSignal);

    private void OnHandleCustomFieldWindowSignal(int what)
    {
        if (what == CustomFieldWindowSignal.Closed) CloseFieldWindow();
        else if (window == null)
        {
            window = new CustomFieldWindow(stage, Match, unlock);
            Match.IsFieldBeingSet = true;
            InGameEmoji.Current?.ActivateInGameEmoji(false);
            var clock = mGamePlayUIController.Clock.Face;
            clock.Place = CountDownGameTimer.OverMap;
            clock.MoveToFront();
        }
    }

    public void CloseFieldWindow()
    {
        if (window == null) return;
        window.Destroy();
        window = null;
        Match.IsFieldBeingSet = false;
        InGameEmoji.Current?.ActivateInGameEmoji(true);
        mGamePlayUIController.Clock.Face.Place = CountDownGameTimer.UnderBoard;
        SetNewFieldPreset(Fielding.currentSelectedPreset, true, true);
    }

    public void SetFieldPresetName()
    {
        if (mFielderManager.mCurrentBowler != null) fieldPresetName.Text = Fielding.CurrentPreset.Name;
    }

    private void Step(int by)
    {
        var (count, wasCustom) = (GetMaxFieldPresets(), Fielding.IsCustomFieldPresetClicked);
        // A power play knows fewer fields than the over in which one was chosen: its last one stands then.
        var now = Math.Min(Fielding.currentSelectedPreset, count - 1);
        Fielding.IsCustomFieldPresetClicked = false;
        SetNewFieldPreset((now + by + count) % count, wasCustom, true);
        map.ShowParts([.. Enum.GetValues<ZoneId>().Where(Fielding.CurrentPreset.IsProtectingThisZone).Select(PartOfMap)]);
    }

    /// <summary>A part of the ground as it lies on the map of who bowls, and so looks the other way.</summary>
    private (float From, float To) PartOfMap(ZoneId zone)
    {
        const int halfTurn = 180;
        var (from, to) = Zones.GetZoneLimitAngle(Zones.InvertAndGetZoneInCaseOfLefty(zone, StrikerIsLefty));
        return (from + halfTurn, (to < from ? to + 2 * halfTurn : to) + halfTurn);
    }
}
