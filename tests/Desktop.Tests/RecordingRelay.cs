using System.Buffers.Binary;
using System.Buffers.Text;
using System.Net;
using System.Net.Security;
using System.Net.Sockets;
using System.Security.Cryptography.X509Certificates;
using System.Text;
using CoachHop.Server.Tests;
using Newtonsoft.Json.Linq;

namespace CoachHop.Desktop.Tests;

/// <summary>
/// Stands between a game and its friends' server, and passes everything on. It records all that the game sends, so that a test can list the
/// names of the fields.
/// </summary>
sealed class RecordingRelay : IDisposable
{
    readonly TcpListener listener = new(IPAddress.Loopback, 0);
    readonly X509Certificate2 certificate;
    readonly int serverPort;
    readonly List<MemoryStream> connections = [];
    readonly SortedDictionary<string, SortedSet<string>> names = new(StringComparer.Ordinal);

    public RecordingRelay(RunningServer server)
    {
        // The game accepts only the server's own certificate.
        certificate = X509CertificateLoader.LoadPkcs12FromFile(Path.Combine(server.Folder, "certificate.pfx"), null);
        var parts = server.Invitation.Split('/');
        serverPort = int.Parse(parts[0].Split(':')[^1]);
        listener.Start();
        Invitation = $"coachhop:{listener.LocalEndpoint}/{parts[1]}/{parts[2]}";
        _ = Accept();
    }

    /// <summary>An invitation to the server that leads through this relay.</summary>
    public string Invitation { get; }

    /// <summary>
    /// The names of all fields that the game has sent so far, one line for each place: "address", "body", "chat", "header" and "login".
    /// </summary>
    public string ListFields()
    {
        names.Clear();
        lock (connections)
            foreach (var sent in connections)
                ReadRequests(sent.ToArray());
        return string.Join('\n', names.Select(place => $"{place.Key}: {string.Join(' ', place.Value)}"));
    }

    public void Dispose()
    {
        listener.Dispose();
        certificate.Dispose();
    }

    async Task Accept()
    {
        while (true)
            _ = PassOn(await listener.AcceptTcpClientAsync());
    }

    async Task PassOn(TcpClient client)
    {
        using var game = client;
        using var server = new TcpClient();
        await server.ConnectAsync(IPAddress.Loopback, serverPort);
        await using SslStream gameSide = new(game.GetStream()), serverSide = new(server.GetStream(), false, (_, _, _, _) => true);
        await gameSide.AuthenticateAsServerAsync(certificate);
        await serverSide.AuthenticateAsClientAsync("");
        await Task.WhenAny(serverSide.CopyToAsync(gameSide), Record());

        async Task Record()
        {
            var buffer = new byte[1 << 16];
            var sent = new MemoryStream();
            lock (connections)
                connections.Add(sent);
            while (await gameSide.ReadAsync(buffer) is > 0 and var count)
            {
                lock (connections)
                    sent.Write(buffer, 0, count);
                await serverSide.WriteAsync(buffer.AsMemory(0, count));
            }
        }
    }

    void Add(string place, string name)
    {
        if (!names.TryGetValue(place, out var known))
            names[place] = known = new(StringComparer.Ordinal);
        known.Add(name);
    }

    void AddJson(string place, ReadOnlySpan<byte> text)
    {
        foreach (var field in JObject.Parse(Encoding.UTF8.GetString(text)).Descendants().OfType<JProperty>())
            Add(place, field.Name);
    }

    /// <summary>Reads what was sent over one connection: HTTP requests, the last of which may open the chat.</summary>
    void ReadRequests(ReadOnlySpan<byte> sent)
    {
        while (sent.IndexOf("\r\n\r\n"u8) is >= 0 and var end)
        {
            var lines = Encoding.UTF8.GetString(sent[..end]).Split("\r\n");
            sent = sent[(end + 4)..];
            foreach (var pair in lines[0].Split(' ')[1].Split('?', '&').Skip(1))
                Add("address", pair.Split('=')[0]);
            var headers = lines.Skip(1).Select(line => line.Split(": ", 2)).ToDictionary(pair => pair[0], pair => pair[1]);
            foreach (var name in headers.Keys)
                Add("header", name);
            if (headers.ContainsKey("Upgrade"))
            {
                foreach (var part in headers["Authorization"].Split(' ', '.').Skip(1).SkipLast(1))
                    AddJson("login", Base64Url.DecodeFromChars(part));
                ReadFrames(sent);
                return;
            }
            var length = int.Parse(headers.GetValueOrDefault("Content-Length", "0"));
            // The rest of this request is still on its way.
            if (length > sent.Length)
                return;
            if (length > 0)
                AddJson("body", sent[..length]);
            sent = sent[length..];
        }
    }

    /// <summary>Reads what was sent over a web socket. Each frame has a length of 7 or 16 bits, and a mask of four bytes.</summary>
    void ReadFrames(ReadOnlySpan<byte> sent)
    {
        const int text = 1, longLength = 126;
        while (sent.Length > 0)
        {
            var type = sent[0] & 15;
            var length = sent[1] & 127;
            var start = 2;
            if (length == longLength)
            {
                length = BinaryPrimitives.ReadUInt16BigEndian(sent[2..]);
                start = 4;
            }
            var mask = sent.Slice(start, 4);
            var content = sent.Slice(start + 4, length).ToArray();
            for (var i = 0; i < length; i++)
                content[i] ^= mask[i % 4];
            if (type == text)
                AddJson("chat", content);
            sent = sent[(start + 4 + length)..];
        }
    }
}
