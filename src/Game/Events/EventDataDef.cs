namespace Starveil.Events;

/// <summary>How a live event is shown.</summary>
public sealed class EventDataDef
{
    /// <summary>The name under which the server runs the event.</summary>
    public string m_TemplateId { get; init; } = "";
}
