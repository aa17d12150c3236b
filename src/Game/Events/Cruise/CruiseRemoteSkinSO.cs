using CoachHop.Engine;

namespace CoachHop.Game.Events;

public enum CruiseEventSkinType { NY, London, Paris, Amsterdam, Rome, Barcelona, Ireland, Heidelberg, Warsaw, Greece, Istanbul, Egypt }

/// <summary>The order in which the cruise visits its cities.</summary>
public sealed class CruiseRemoteSkinSO
{
    public List<CruiseEventSkinType> cruiseEventSkinTypes = [];

    /// <summary>
    /// Replaces the order of the cities with the one in a JSON text: an object with the same field as this class, or just a list of names.
    /// If the text can't be read, the order stays as it is.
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
