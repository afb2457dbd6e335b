using System.Reflection;

namespace Starveil.Ui;

/// <summary>Registers a behaviour with a layout as the popup of a type, or of several. No other registration is needed.</summary>
[AttributeUsage(AttributeTargets.Class, Inherited = false, AllowMultiple = true)]
public sealed class PopupAttribute(PopupManager.PopupType type, PopupManager.PopupMemoryMode memory) : Attribute
{
    /// <summary>All popups of the program, by their numbers.</summary>
    public static PopupManager.PopupDef[] FindAll() =>
    [
        .. from behaviour in typeof(PopupAttribute).Assembly.GetTypes()
           from popup in behaviour.GetCustomAttributes<PopupAttribute>()
           orderby popup.Type
           select new PopupManager.PopupDef(
               popup.Type, new(() => PopupHandler.Make((CustomPopupBehaviour)Activator.CreateInstance(behaviour)!)), popup.Memory),
    ];

    private PopupManager.PopupType Type => type;
    private PopupManager.PopupMemoryMode Memory => memory;
}
