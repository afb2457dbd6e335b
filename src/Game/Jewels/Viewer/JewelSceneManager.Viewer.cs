namespace Starveil.Jewels;

/// <summary>The viewer, in which the player goes through finished jewels, his own or somebody else's.</summary>
public sealed partial class JewelSceneManager
{
    /// <summary>The jewels that the viewer goes through.</summary>
    public IReadOnlyList<JewelData> m_JewelList { get; private set; } = [];

    /// <summary>Opens the viewer on one of the player's own jewels.</summary>
    public IEnumerator LoadJewelList(JewelData jewel, IReadOnlyList<JewelData> jewels)
    {
        m_JewelList = jewels;
        m_JewelViewManager.m_IsAtHome = false;
        yield return Load(jewel, craftPose: true);
    }

    /// <summary>Opens the viewer on the first jewel of another player.</summary>
    public IEnumerator LoadOtherPlayerJewels(Profile owner, IReadOnlyList<JewelData> jewels)
    {
        m_JewelList = jewels;
        m_JewelViewManager.m_IsAtHome = false;
        yield return Load(jewels[0], craftPose: false);
        GetActiveJewel()?.m_Rotator.SetIdleMode();
    }

    /// <summary>Closes the viewer; false when it only left the customisation.</summary>
    public bool CloseViewer(bool triggerOnClose, Action? afterClose)
    {
        m_JewelViewManager.m_IsAtHome = true;
        if (triggerOnClose)
        {
            var onClose = m_OnClose;
            m_OnClose = null;
            onClose?.Invoke();
        }
        afterClose?.Invoke();
        return true;
    }
}
