using SkiaSharp;
using Starveil.Characters;
using Starveil.Ui;

namespace Starveil.App;

/// <summary>
/// Checks whether the game may use its data folder before it touches anything there. If not, a window tells the player why and lets them try again.
/// </summary>
internal static class StartNotice
{
    /// <summary>
    /// Claims the folder for this program. Null if the player gives up, or if the game is already open and has come to the front instead.
    /// </summary>
    public static FolderClaim? ClaimFolder(DataFolder folder)
    {
        while (true)
        {
            try
            {
                if (FolderClaim.Take(folder) is { } claim)
                {
                    if (BlockedFile.Find([folder.PathOf(Preferences.FILE)]) is not { } blocked) return claim;
                    claim.Dispose();
                    if (!Show(StartTexts.SaveDamaged, blocked.Describe)) return null;
                }
                else if (FolderClaim.AskHolder(folder))
                {
                    Console.Error.WriteLine(
                        $"Starveil is open already, with the data folder {folder.Path}. Another one can be chosen with --data FOLDER.");
                    return null;
                }
                else if (!Show(StartTexts.OpenAlready, () => StartTexts.OpenAlreadyAndSilent))
                {
                    return null;
                }
            }
            catch (UnauthorizedAccessException cause)
            {
                if (!Show(StartTexts.SaveDamaged, new BlockedFile(folder.Path, cause).Describe)) return null;
            }
            catch (IOException cause)
            {
                throw new SetupException(
                    $"Nothing can be written into the data folder {folder.Path}. Choose another one with --data FOLDER. ({cause.Message})", cause);
            }
        }
    }

    /// <summary>Shows the problem in a window. True if the player wants to try again.</summary>
    private static bool Show(string title, Func<string> describe)
    {
        using var window = new WindowHost("Starveil") { Surroundings = Palette.Night };
        Localization.CurrentLanguage = SettingsManager.GetDefaultLanguage(window.World.Device).Id;
        var triesAgain = false;
        window.World.Root.Add(CreateScreen(title, describe(), Leave, onTryAgain: () =>
        {
            triesAgain = true;
            Leave();
        }));
        window.Run();
        return triesAgain;

        void Leave() => window.World.Close();
    }

    internal static Canvas CreateScreen(string title, string message, Action onClose, Action onTryAgain)
    {
        var paper = new PopupPaper
        {
            Width = 860,
            Title = title,
            Rows = [new Label { Text = message, Style = TypeScale.Body, Color = Palette.Ink, Margin = Space.S }],
            Foot = new PopupAnswers { Children = [new Button { Text = LocalizedTexts.MenusTryAgain, OnClick = onTryAgain }] },
            Guest = new PopupGuest("ONDINE_UPSET"),
        };
        paper.CloseButton.OnClick = onClose;
        return new Canvas { Children = [new Backdrop(), paper] };
    }

    private sealed class Backdrop : Element
    {
        protected override void PaintFrame(SKCanvas canvas, SKRect area)
        {
            LoadingPicture.Boot.Draw(canvas);
            canvas.Dim();
        }
    }
}
