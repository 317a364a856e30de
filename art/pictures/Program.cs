using Quorvale;
using Quorvale.Engine;
using Quorvale.Pictures;

var album = new Album(int.Parse(args[0]), int.Parse(args[1]), args[2..]);
using var host = new WindowHost("Pictures", 64, 64) { DataFolder = ScratchFolder.New() };
using var game = new Game(host);
var studio = new Studio(game);
DrawnPictures.Add(album, Tables.Get<LegendEntry[]>("legends"));
Flags.Add(album);
LegendPictures.Add(album, studio);
TauntPictures.Add(album, studio);
GearPictures.Add(album, studio);
FilmPictures.Add(album, studio);
ThingPictures.Add(album, studio);
CrowdPicture.Add(album, studio);
PlacePictures.Add(album, studio);
album.Make();
