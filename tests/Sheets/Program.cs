using Starveil.Sheets;

// Paints contact sheets of what the game draws, to judge it by eye. Start it in a window or under a virtual screen:
//
//   dotnet run --project tests/Sheets -- <folder> pieces            every board piece, and a board with most of them
//   dotnet run --project tests/Sheets -- <folder> elements [NAME ...]  what the elements of the board do, moment by moment
//   dotnet run --project tests/Sheets -- <folder> boosters [SHOW ...]  boosters and their fusions going off
//   dotnet run --project tests/Sheets -- <folder> levels [first last]  levels in play, one after another, each until it is won
//   dotnet run --project tests/Sheets -- <folder> jewels [id ...]   jewels on their stands
//   dotnet run --project tests/Sheets -- <folder> items             what players can own, and the banners of teams
//   dotnet run --project tests/Sheets -- <folder> rewards           counters, flights to them, and how rewards are shown
//   dotnet run --project tests/Sheets -- <folder> rooms             the backdrops of the jewel viewer
//   dotnet run --project tests/Sheets -- <folder> cast [pose ...]   characters, avatars and frames
//   dotnet run --project tests/Sheets -- <folder> widgets           the building blocks of screens
if (args is not [var folder, var kind, .. var names])
{
    Console.Error.WriteLine("Give a folder and what to paint: pieces, elements, boosters, levels, jewels, items, rewards, rooms, cast or widgets.");
    return 1;
}

Directory.CreateDirectory(folder);
using var window = new WindowHost("Sheets", (int)Canvas.WIDTH, (int)Canvas.HEIGHT);
var paper = new Paper(window, folder);
switch (kind)
{
    case "pieces": PieceSheets.Paint(paper); break;
    case "elements": ElementSheets.Paint(paper, names); break;
    case "boosters": BoosterSheets.Paint(paper, names); break;
    case "levels": return LevelSheets.Paint(paper, [.. names.Select(int.Parse)]) ? 0 : 1;
    case "jewels": JewelSheets.Paint(paper, [.. names.Select(int.Parse)]); break;
    case "items": ItemSheet.Paint(paper); break;
    case "rewards": RewardSheets.Paint(paper); break;
    case "rooms": JewelSheets.PaintRooms(paper); break;
    case "cast": CastSheets.Paint(paper, names); break;
    case "widgets": WidgetSheet.Paint(paper); break;
    default:
        Console.Error.WriteLine($"There is no sheet of {kind}.");
        return 1;
}
return 0;
