using System.Collections;
using Starveil.App;
using Starveil.Jewels;
using Starveil.Menus;
using MenuSection = Starveil.Menus.MenusScreenManager.MenuSection;

namespace Starveil.Game.Tests.Jewels;

/// <summary>The viewer with jewels of the player's own and of others.</summary>
public sealed class ViewerTests : IDisposable
{
    private readonly Bench m_Bench = new(diamonds: 0);

    private HeadlessHost Host => m_Bench.Host;
    private ViewerUIHandler Viewer => m_Bench.Viewer.m_ViewerHandler;
    private static MenusScreenManager Menus => MenusScreenManager.Instance;

    public void Dispose() => m_Bench.Dispose();

    [Fact]
    public void ALookIsTriedOnBoughtAndWorn()
    {
        var jewel = m_Bench.Finish(0);
        m_Bench.Player.m_RealCustomizationCurrency = 100;
        m_Bench.Player.m_RealMaxCollectionValue = 5000;
        Open(jewel);
        Assert.Equal(ViewerUIHandler.ViewerMode.CUSTOMIZATION, Viewer.m_Status);
        Assert.True(Host.Shows("First Light"));

        var option = Viewer.GetJewel()!.m_CustomizationOptions[0];
        var look = option.m_Customizations[0];
        Assert.Equal("Gold 14k", JewelMaterialData.GetCustomizationName(option.m_Type, look));
        Viewer.ShowCustomization(0, 0);
        Assert.Equal((true, true), Viewer.SaveCustomization(new() { [0] = 0 }));
        Assert.Equal(0, jewel.GetJewelCustomizationData(0).equippedIdx);
        Assert.Equal(100 - look.m_Cost, m_Bench.Player.GetCurrentCustomizationCurrency());
        Assert.Equal(1000 + look.m_Value, Viewer.m_CurrentWealthValue);
        Pictures.Save(Host, "viewer-own");
        Assert.Equal((false, false), Viewer.SaveCustomization(new() { [0] = 99 }));

        Host.Tap("Back");
        Host.Advance(1.5);
        Assert.False(Viewer.Active);
        Assert.Equal(MenuSection.COLLECTION, Menus.m_CurrentSection);
    }

    private void Open(JewelData jewel)
    {
        var opening = Menus.StartRoutine(Menus.OpenCollectionRoutine(jewel, MenuSection.COLLECTION));
        Host.RunUntil(() => opening.IsDone);
        Host.Advance(0.5);
    }
}
