using System.Text;

namespace CoachHop.Engine;

/// <summary>The answer to a request.</summary>
/// <param name="Status">The HTTP status, or 0 if there was no answer.</param>
public readonly record struct Reply(int Status, byte[] Body)
{
    public Reply(int status, string body = "") : this(status, Encoding.UTF8.GetBytes(body)) { }

    public string Text => Encoding.UTF8.GetString(Body);
    public bool IsSuccess => Status is >= 200 and < 300;
}
