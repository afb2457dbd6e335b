/*
 * Paints a row with the player's friend code and copies that code when tapped; it is read from the
 * player's data at each use, so the row keeps no copy.
 */
using SkiaSharp;
using Starveil.Ui;

namespace Starveil.Social;

/// <summary>The code by which others find the player. A tap copies it.</summary>
public sealed class FriendCode : PressableButton
{
    public FriendCode() => (Name, Height, OnClick) = ("FriendCode", 100, Copy);

    public override string? ShownText => Code;

    private static string Code => GameUtils.PlayerData?.friendCode ?? "";

    /// <summary>
    /// Static, so that a button elsewhere can copy the code without a row of this type.
    /// </summary>
    public static void Copy()
    {
        PersistentManagers.Instance.World.Device.Clipboard = Code;
        GameUtils.ShowToast(LocalizedTexts.CopiedToClipboard);
    }

    /// <summary>
    /// The code is looked up only while painting, so enabling the row has to paint it again.
    /// </summary>
    protected override void OnEnabled() => Repaint();

    protected override void Paint(SKCanvas canvas, SKRect area)
    {
        canvas.Inset(area, area.Height / 2);
        canvas.Text(SocialTexts.YourCode, area.Left + 36, area.MidY, TypeScale.Caption, Palette.InkSoft, SKTextAlign.Left);
        canvas.Text(Code, area.Right - 104, area.MidY, TypeScale.Number with { Tracking = 0.06f }, Palette.Ink, SKTextAlign.Right);
        canvas.RoundButton(area.Right - 50, area.MidY, 84, Icons.Copy, Palette.Calm, Sink);
    }
}
