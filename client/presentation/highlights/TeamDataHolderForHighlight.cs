/*
 * Keeps one side of a match in a form that can be written as JSON and turned back into a team for
 * a replay. The constructor takes a snapshot of a TeamDataHolder, and CopyAndGetTeamDataHolder
 * builds a new one from it. Bat and ball are restored from their ids alone; their names, addresses
 * and rarities are only written down beside them. IsWhole must hold before the way back is taken,
 * because a missing list of players or of items would throw there.
 */
using System.Text.Json.Serialization;

namespace Quorvale;

/// <summary>One side of a kept match, as it is written down: who played, how strong they were, and what they wore and used.</summary>
public sealed class TeamDataHolderForHighlight
{
    public List<CharacterSharedData> characterSharedDataList = [];
    /// <summary>
    /// A file that lacks the level keeps this 1, as the field is set before the JSON is read into
    /// it.
    /// </summary>
    public int UserCurrentAcademyLevel = 1;

    /// <summary>The bat, then the ball.</summary>
    public CharacterCoustumeIdHolderBasedOnType[] otherMeshData = [];

    // What both were then, for whoever reads it without the catalogue.
    public string currentBatAssetURL = "", currentBallAssetURL = "", currentBatName = "", currentBallName = "";
    /// <summary>
    /// 0 also stands for an item that the catalogue did not know when the match was kept.
    /// </summary>
    public int currentBatRarityIndex, currentBallRarityIndex;

    public ConsumableType bowlingConsumableType, battingConsumableType;

    /// <summary>
    /// The JSON reader needs this one: with several public constructors it picks the one without
    /// parameters.
    /// </summary>
    public TeamDataHolderForHighlight() { }

    public TeamDataHolderForHighlight(TeamDataHolder team)
    {
        (characterSharedDataList, UserCurrentAcademyLevel) = ([.. team.characterSharedDataList], team.UserCurrentAcademyLevel);
        // Each item becomes a list of one id, tagged with its type. ItemFor looks for the tag and
        // not the position, so a bat with id "a" comes back as "a" wherever it stands.
        otherMeshData = [new(ModelMeshType.eBat) { CoustumeIdList = [team.Bat] }, new(ModelMeshType.eBall) { CoustumeIdList = [team.Ball] }];
        (currentBatAssetURL, currentBatName, currentBatRarityIndex) = Described(team.Bat);
        (currentBallAssetURL, currentBallName, currentBallRarityIndex) = Described(team.Ball);
        (bowlingConsumableType, battingConsumableType) = (team.bowlingConsumableType, team.battingConsumableType);
    }

    /// <summary>A file that somebody has written by hand may lack anything.</summary>
    [JsonIgnore]
    public bool IsWhole => characterSharedDataList is { Count: > 0 } && otherMeshData != null
        && characterSharedDataList.TrueForAll(static legend => legend is { currentCostumes: not null } && Enum.IsDefined(legend.mCharacterId)
            && legend.currentCostumes.All(static part => part is { CoustumeIdList: not null }));

    /// <summary>
    /// The side is given by the caller, since it is not kept here. The list of players is a new
    /// one, so adding or removing in the team leaves this record as it was.
    /// </summary>
    public TeamDataHolder CopyAndGetTeamDataHolder(bool isForOpponent) => new TeamDataHolder
    {
        mIsForOpponent = isForOpponent,
        characterSharedDataList = [.. characterSharedDataList],
        UserCurrentAcademyLevel = UserCurrentAcademyLevel,
        bowlingConsumableType = bowlingConsumableType,
        battingConsumableType = battingConsumableType,
    }.UpdateOtherMeshData(ItemFor(ModelMeshType.eBat), ItemFor(ModelMeshType.eBall));

    private static (string Asset, string Name, int Rarity) Described(string item) =>
        DataContainer.Instance.globalInventoryHolder.GetGlobalInventoryObjectFromDictonary(item) is { } known
            ? (known.AssetUrl, known.DisplayName, GlobalInventoryHolder.GetRarity(known)) : ("", "", 0);

    /// <summary>
    /// Missing entries, lists or ids give an empty string instead of an exception, which IsWhole
    /// relies on: it does not ask for a bat or a ball. Only the first id of an entry counts.
    /// </summary>
    private string ItemFor(ModelMeshType part) => Array.Find(otherMeshData, each => each?.MeshType == part)?.CoustumeIdList?.FirstOrDefault() ?? "";
}
