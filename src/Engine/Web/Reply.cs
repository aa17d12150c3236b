using System.Text;

namespace CoachHop.Engine;

/// <summary>What came back for a request.</summary>
/// <param name="Status">As in HTTP; 0 when nobody answered.</param>
public readonly record struct Reply(int Status, byte[] Body)
{
    public Reply(int status, string body = "") : this(status, Encoding.UTF8.GetBytes(body)) { }

    public string Text => Encoding.UTF8.GetString(Body);
    public bool IsSuccess => Status is >= 200 and < 300;
}
