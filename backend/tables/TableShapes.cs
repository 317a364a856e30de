using System.Text.Json;
using System.Text.Json.Serialization;

namespace Quorvale.Backend.Tables;

/// <summary>How our own tables are read, worked out when the program is built: the game waits for its backend at every start.</summary>
[JsonSourceGenerationOptions(JsonSerializerDefaults.Web, UnmappedMemberHandling = JsonUnmappedMemberHandling.Disallow,
    RespectRequiredConstructorParameters = true, RespectNullableAnnotations = true, ReadCommentHandling = JsonCommentHandling.Skip,
    GenerationMode = JsonSourceGenerationMode.Metadata)]
[JsonSerializable(typeof(Achievement[]))]
[JsonSerializable(typeof(AttributeTable))]
[JsonSerializable(typeof(BatterTable))]
[JsonSerializable(typeof(CatalogueTable))]
[JsonSerializable(typeof(Dictionary<string, AbilityText>))]
[JsonSerializable(typeof(Dictionary<string, CardRules>))]
[JsonSerializable(typeof(Dictionary<string, CharacterText>))]
[JsonSerializable(typeof(Dictionary<string, ClassText>))]
[JsonSerializable(typeof(EventTable))]
[JsonSerializable(typeof(SurveyTable))]
[JsonSerializable(typeof(GearLooks))]
[JsonSerializable(typeof(KitTable))]
[JsonSerializable(typeof(LeagueRules))]
[JsonSerializable(typeof(Legend[]))]
[JsonSerializable(typeof(Letter[]))]
[JsonSerializable(typeof(MissionTable))]
[JsonSerializable(typeof(NewPlayerRules))]
[JsonSerializable(typeof(OpponentTable))]
[JsonSerializable(typeof(OutfitLook[]))]
[JsonSerializable(typeof(ShopTable))]
[JsonSerializable(typeof(TourTable))]
[JsonSerializable(typeof(VariationTable))]
internal sealed partial class TableShapes : JsonSerializerContext;
