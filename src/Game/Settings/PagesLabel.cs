using Starveil.Content;
using Starveil.Ui;

namespace Starveil.Settings;

/// <summary>Links to the terms of use and to what is stored about players. Hidden if no server has these pages.</summary>
internal sealed class PagesLabel : Label
{
    public PagesLabel()
    {
        // As high as a button, for fingers.
        (Style, Color, Padding) = (TypeScale.Body, Palette.Calm.Deep, new Edges(0, 22));
        AddComponent(new UrlHandler());
    }

    public void SetUp()
    {
        Text = SettingsTexts.Pages;
        // The home server starts when a link is tapped, if not before.
        Active = GameUtils.DataManager.GetURL(UrlId.VELK_TOU) != null || PersistentManagers.m_SVRequestsManager.HomeServer != null;
    }
}
