using CoachHop.Engine;

namespace CoachHop.Game.Events;

public enum CruiseEventSkinType { NY, London, Paris, Amsterdam, Rome, Barcelona, Ireland, Heidelberg, Warsaw, Greece, Istanbul, Egypt }

/// <summary>The order in which the cruise visits its cities.</summary>
public sealed class CruiseRemoteSkinSO
{
    public List<CruiseEventSkinType> cruiseEventSkinTypes = [];

    /// <summary>
    /// Takes over another order, from a record like this one or from a bare list of names. A text that can't be read changes nothing.
    /// </summary>
    public void FromJson(string json)
    {
        try
        {
            if (json.TrimStart().StartsWith('['))
                json = $$"""{"{{nameof(cruiseEventSkinTypes)}}":{{json}}}""";
            RecordJson.Overwrite(json, this);
        }
        catch (Exception e)
        {
            Log.Warning($"Error parsing cruise event skin types: {e.Message}");
        }
    }
}
