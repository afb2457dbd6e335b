using System.Runtime.InteropServices;
using Raylib_cs;

namespace Starveil.Engine;

/// <summary>
/// Shows notifications on Windows. They need an icon in the taskbar, which stays there from the first notification until the window closes.
/// </summary>
internal static unsafe partial class WindowsNotification
{
    private const uint AddIcon = 0, ModifyIcon = 1, DeleteIcon = 2, HasPicture = 0x2, HasName = 0x4, HasMessage = 0x10, GetIconOfWindow = 0x7F;
    private const int LongestName = 128, LongestText = 256, LongestTitle = 64;

    private static bool s_HasIcon;

    public static void Show(string title, string text)
    {
        var message = Describe(HasMessage);
        Copy(title, message.Title, LongestTitle);
        Copy(text, message.Text, LongestText);
        // Windows forgets the icon if the taskbar restarts.
        if (s_HasIcon && ChangeIcon(ModifyIcon, &message) != 0) return;

        var icon = Describe(HasPicture | HasName);
        icon.Picture = SendMessage(icon.Window, GetIconOfWindow, 0, 0);
        Copy(AppDomain.CurrentDomain.FriendlyName, icon.Name, LongestName);
        s_HasIcon = ChangeIcon(AddIcon, &icon) != 0;
        if (s_HasIcon) _ = ChangeIcon(ModifyIcon, &message);
    }

    /// <summary>Removes the icon, if there is one. Call this while the window still exists.</summary>
    public static void RemoveIcon()
    {
        if (!s_HasIcon) return;
        var icon = Describe(0);
        _ = ChangeIcon(DeleteIcon, &icon);
        s_HasIcon = false;
    }

    private static TaskbarIcon Describe(uint flags) =>
        new() { Size = (uint)sizeof(TaskbarIcon), Window = (nint)Raylib.GetWindowHandle(), Flags = flags };

    /// <summary>Copies as much of a text as fits before the final zero.</summary>
    private static void Copy(string text, char* target, int length) =>
        text.AsSpan(0, Math.Min(text.Length, length - 1)).CopyTo(new Span<char>(target, length));

    [LibraryImport("shell32.dll", EntryPoint = "Shell_NotifyIconW")]
    private static partial int ChangeIcon(uint change, TaskbarIcon* icon);

    [LibraryImport("user32.dll", EntryPoint = "SendMessageW")]
    private static partial nint SendMessage(nint window, uint message, nint first, nint second);

    /// <summary>NOTIFYICONDATAW of the Windows API.</summary>
    [StructLayout(LayoutKind.Sequential)]
    private struct TaskbarIcon
    {
        public uint Size;
        public nint Window;
        public uint Id;
        public uint Flags;
        public uint CallbackMessage;
        public nint Picture;
        public fixed char Name[LongestName];
        public uint State;
        public uint StateMask;
        public fixed char Text[LongestText];
        public uint Version;
        public fixed char Title[LongestTitle];
        public uint TitleFlags;
        public Guid Guid;
        public nint LargePicture;
    }
}
