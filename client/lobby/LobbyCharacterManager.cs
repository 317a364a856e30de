using System.Numerics;
using Quorvale.Engine;

namespace Quorvale;

/// <summary>
/// The player's squad on the training ground behind the lobby: each legend at his own spot and exercise. Legends who stay in the squad
/// stay where they are.
/// </summary>
public sealed partial class LobbyCharacterManager : Component
{
    public enum CharacterActivity { eBatting, eBowling, eFoldHand, eHandsOnHip, eOnTreadMill, ePlayingGame, ePushUps, eNewCharacter }

    private static readonly CharacterActivity[] OfBatters = [CharacterActivity.eBatting, CharacterActivity.eFoldHand,
        CharacterActivity.eHandsOnHip, CharacterActivity.ePlayingGame];
    private static readonly CharacterActivity[] OfBowlers = [CharacterActivity.eBowling, CharacterActivity.eOnTreadMill, CharacterActivity.ePushUps];

    private readonly Dictionary<CharacterActivity, Character> mCharHolderBasedOnActivityDictonary = [];
    private EnvironmentManager place = null!;
    private CameraControllerForCustomization mCamController = null!;
    private SceneObject ball = null!, phone = null!;

    /// <summary>How many legends stand there, and how many are to come.</summary>
    public event Action<int, int>? LoadingProgression;

    /// <summary>Everybody stands at his place.</summary>
    public event Action? HideLoadingScreen;

    public static LobbyCharacterManager In(SceneObject set) => set.Get<LobbyCharacterManager>() ?? set.Add<LobbyCharacterManager>();

    /// <summary>Begins to load what the lobby will show, while the player still looks at the first screens.</summary>
    public static void Prefetch()
    {
        string[] models =
        [
            Tables.Get<PlaceTable>("places").Places[Constants.Scenes.LobbyScene].Model, .. Tables.Get<AnimationTable>("animations").Clips,
            .. Squad().Select(static each => each.Legend.Model)
                .SelectMany(static name => new[] { name, name + CharacterLook.FromAfar }),
            "bat", "ball",
        ];
        foreach (var model in models) Assets.Load<Model>(model).Release();
        // Nobody waits for the faces when he opens his squad or scrolls through it.
        foreach (var legend in DataContainer.Instance.allCharactersDataHolderObj.CharacterFixedDataList)
            Assets.Load<Sprite>($"face_{legend.mCharacterId}").Release();
    }

    /// <summary>Somebody who has just come to the player waits behind the others, until the player has been in the squad.</summary>
    public CharacterFixedData? Newcomer => mCharHolderBasedOnActivityDictonary.GetValueOrDefault(CharacterActivity.eNewCharacter).OrNull()?.GetCharacterData;

    /// <summary>Looks at him, or back at the squad.</summary>
    public void LookAtNewcomer(bool isAtHim)
    {
        var swipe = mCamController.Object.Get<DetectSwipeOnLobbyScreen>()!;
        if (!isAtHim) swipe.LeftSwipe();
        else if (Newcomer != null) swipe.RightSwipe();
    }

    public Character? GetCurrentBatsman => mCharHolderBasedOnActivityDictonary.GetValueOrDefault(CharacterActivity.eBatting);

    protected override void OnCreated()
    {
        place = Object.Get<EnvironmentManager>()!;
        var view = new SceneObject("Lobby camera", Object) { Tag = "MainCamera" };
        place.Aim(view.Add<Camera>(), "camera");
        view.Add<LobbyDepthManager>();
        mCamController = view.Add<CameraControllerForCustomization>(each => each.Set = Object);
        view.Add<DetectSwipeOnLobbyScreen>(each => each.camController = mCamController);
        (ball, phone) = (Prop("ball"), Prop("phone"));
        new SceneObject("Drone", place.Spot("drone")).Add<LobbyDrone>();
    }

    private SceneObject Prop(string model)
    {
        var prop = new SceneObject(model, Object);
        prop.Add<ModelView>(shown => shown.Model = Assets.Get<Model>(model));
        prop.SetActive(false);
        return prop;
    }

    protected override void OnEnabled() => DeviceIdentification.Instance.SetBestRenderScale();
    protected override void OnDisabled() => DeviceIdentification.Instance.ResetToCurrentConfig();

    /// <summary>Where a legend's star hangs on the canvas; nowhere while he does not stand there.</summary>
    public Vector2? StarOf(CharacterId who)
    {
        foreach (var (activity, legend) in mCharHolderBasedOnActivityDictonary)
            if (legend != null && legend.GetMyCharacterId == who)
                return mCamController.Object.Get<Camera>()!.ToCanvas(legend.RootPosition
                    + Vector3.UnitY * (activity == CharacterActivity.ePushUps ? 1.2f : 2.42f));
        return null;
    }

    /// <summary>Brings the squad on the ground up to date, one legend a frame.</summary>
    public void LoadStuffForHomeLobby()
    {
        FollowSquad();
        mCamController.ActivateCameraBehaviour(CameraFocousType.eHomeLobby);
    }

    /// <summary>The same while the player looks around there. Whoever comes back to it later finds it up to date anyway.</summary>
    public void FollowSquad()
    {
        if (!Object.IsActive) return;
        StopRoutines();
        Run(UpdateCharacters());
    }

    private IEnumerable<Wait> UpdateCharacters()
    {
        var squad = Squad();
        yield return Wait.For(OnDemandResourceManager.Instance.Need([.. squad.Select(static each => CharacterLook.ContentOf(each.Legend)),
            $"Inventory_{DeviceIdentification.Instance.currentConfiguration}"]));
        var done = 0;
        if (squad.TrueForAll(static each => each.Activity != CharacterActivity.eNewCharacter)
            && mCharHolderBasedOnActivityDictonary.Remove(CharacterActivity.eNewCharacter, out var known))
            Remove(known);
        foreach (var (legend, activity) in squad)
        {
            if (mCharHolderBasedOnActivityDictonary.TryGetValue(activity, out var present) && present != null
                && present.GetMyCharacterId == legend.mCharacterId)
            {
                present.InitCharacterCostume();
                LoadingProgression?.Invoke(++done, squad.Count);
                continue;
            }
            if (present != null) Remove(present);
            var model = Assets.Load<Model>(legend.Model);
            while (!model.IsDone) yield return Wait.NextFrame;
            mCharHolderBasedOnActivityDictonary[activity] = SetCharOnActivityPos(legend, activity);
            model.Release();
            LoadingProgression?.Invoke(++done, squad.Count);
            yield return Wait.NextFrame;
        }
        UpdateCharcterGear();
        HideLoadingScreen?.Invoke();
    }

    /// <summary>What he holds stays for the next one.</summary>
    private void Remove(Character legend)
    {
        foreach (var prop in (ReadOnlySpan<SceneObject>)[ball, phone])
            if (prop.GetAbove<Character>() == legend)
            {
                prop.SetParent(Object);
                prop.SetActive(false);
            }
        legend.Object.Destroy();
    }

    private Character SetCharOnActivityPos(CharacterFixedData legend, CharacterActivity activity)
    {
        var character = new SceneObject(legend.mCharacterName, place.Spot(activity.ToString())).Add<Character>();
        if (activity == CharacterActivity.eNewCharacter)
        {
            character.InitCharacter(legend, CharacterRole.Himself, isForOpponent: false);
            character.Object.Add<Habits>();
            return character;
        }
        character.InitCharacter(legend, activity == CharacterActivity.eBatting ? CharacterRole.Batter : CharacterRole.Fielder, isForOpponent: false);
        // Left-handers have the ball, or the phone, in their left hand.
        character.PlayDirectAnimation(AnimationOf(activity),
            mirror: legend.isLefty && activity is CharacterActivity.eBowling or CharacterActivity.ePlayingGame);
        if (activity == CharacterActivity.eBowling) Give(character, ball);
        if (activity == CharacterActivity.ePlayingGame) LetPlay(character);
        return character;
    }

    /// <summary>The phone lies across between both hands, its screen towards his face.</summary>
    private void LetPlay(Character legend)
    {
        Give(legend, phone);
        phone.SetActive(false);
        // As soon as he has raised his hands.
        legend.After(0.2f, () =>
        {
            if (phone.GetAbove<Character>() != legend) return;
            phone.SetActive(true);
            phone.Position = (legend.Hand(right: true).Position + legend.Hand(right: false).Position) / 2 + new Vector3(0, 0.03f, 0);
            phone.Rotation = legend.Object.Rotation * Quaternion.CreateFromYawPitchRoll(MathF.PI, -0.4f, MathF.PI / 2);
            phone.LocalScale = new Vector3(1.5f);
        });
    }

    private static void Give(Character legend, SceneObject prop)
    {
        prop.SetActive(true);
        legend.AttachBallOnPrimaryHand(prop);
    }

    /// <summary>Bat and ball look like those that the player has chosen.</summary>
    public void UpdateCharcterGear()
    {
        GetCurrentBatsman.OrNull()?.UpdateMeshForBat(OwnGear.ChosenGearLook(ModelMeshType.eBat));
        GearLooks.Of(OwnGear.ChosenGearLook(ModelMeshType.eBall)).Paint(ball.Get<ModelView>()!);
    }

    private static List<(CharacterFixedData Legend, CharacterActivity Activity)> Squad()
    {
        var legends = DataContainer.Instance.allCharactersDataHolderObj;
        foreach (var each in legends.CharacterFixedDataList) each.isInSquad = false;
        // A practice under a roof changes nobody's squad.
        var last = Game.Current.Find<MatchFlow>() is { Kind: not MatchType.ePracticeModeMatch } match ? match : null;
        var result = last?.Result;
        // The best batter and the best bowler of the last match stand in front.
        var squad = UserSession.Instance.SquadFor(result != null ? last!.Stadium : StadiumType.eOutdoor).Select(legends.GetCharacterById)
            .OfType<CharacterFixedData>().OrderBy(each => each.mCharacterId != result?.StarBatsman && each.mCharacterId != result?.StarBowler).ToArray();
        if (squad.Length == 0) squad = [.. legends.Beginners];
        // Before the login nobody's class is known; but batters are named first.
        if (squad.All(static each => each.isbatsman)) return [.. squad.Zip([.. OfBatters, .. OfBowlers])];
        foreach (var each in squad) each.isInSquad = true;
        CharacterFixedData[] fresh = legends.Newcomer is { } newcomer ? [newcomer] : [];
        return
        [
            .. squad.Where(static each => each.isbatsman).Zip(OfBatters), .. squad.Where(static each => !each.isbatsman).Zip(OfBowlers),
            .. fresh.Select(static each => (each, CharacterActivity.eNewCharacter)),
        ];
    }

    private static AnimIdForBowlerAndFielder AnimationOf(CharacterActivity activity) => activity switch
    {
        CharacterActivity.eBatting => AnimIdForBowlerAndFielder.HomeLobby_Batting,
        CharacterActivity.eBowling => AnimIdForBowlerAndFielder.HomeLobby_Bowling,
        CharacterActivity.eFoldHand => AnimIdForBowlerAndFielder.HomeLobby_FoldHands,
        CharacterActivity.eHandsOnHip => AnimIdForBowlerAndFielder.HomeLobby_HandsOnHip,
        CharacterActivity.eOnTreadMill => AnimIdForBowlerAndFielder.HomeLobby_OnTreadMill,
        CharacterActivity.ePlayingGame => AnimIdForBowlerAndFielder.HomeLobby_PlayingGame,
        _ => AnimIdForBowlerAndFielder.HomeLobby_PushUps,
    };
}
