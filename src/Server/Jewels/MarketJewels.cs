namespace Starveil.Backend.Jewels;

/// <summary>Jewels that can't be crafted. Players get them finished, as a reward or with a code, and each of them only once.</summary>
internal static class MarketJewels
{
    /// <summary>Gives the player a jewel; false if they have already had it.</summary>
    public static bool Give(PlayerChange change, int jewelId)
    {
        if (change.Notes.GivenJewels.Contains(jewelId) || change.Document.m_Jewels.Exists(jewel => jewel.defId == jewelId)) return false;
        var def = change.Rules.GetJewelDef(jewelId) ?? throw new InvalidOperationException($"There is no jewel {jewelId}.");
        var steps = def.m_StepDefs.ConvertAll(step => step.m_Id);
        var jewel = new JewelData { defId = jewelId, instanceId = "1", steps = steps, completionDate = change.Now };
        change.Notes.GivenJewels.Add(jewelId);
        change.Rules.ReceiveJewel(jewel);
        change.Notify(change.PlayerId, Global.NOTIFICATION_TYPE.ADD_JEWEL, id: null, MessageJson.ToJson(jewel));
        return true;
    }
}
