namespace Starveil.Backend.Jewels;

/// <summary>Jewels that nobody can craft: they are given for deeds and by codes, finished, and each of them once in a life.</summary>
internal static class MarketJewels
{
    /// <summary>False when the player has had it before.</summary>
    public static bool Give(PlayerChange change, int jewelId)
    {
        if (change.Notes.GivenJewels.Contains(jewelId) || change.Document.m_Jewels.Exists(jewel => jewel.defId == jewelId)) return false;
        var def = change.Rules.GetJewelDef(jewelId) ?? throw new InvalidOperationException($"There is no jewel {jewelId}.");
        var steps = def.m_StepDefs.ConvertAll(step => step.m_Id);
        var jewel = new JewelData { defId = jewelId, instanceId = "1", steps = steps, completionDate = change.Now };
        change.Notes.GivenJewels.Add(jewelId);
        change.Rules.ReceiveJewel(jewel);
        change.Tell(change.PlayerId, Global.NOTIFICATION_TYPE.ADD_JEWEL, id: null, MessageJson.ToJson(jewel));
        return true;
    }
}
