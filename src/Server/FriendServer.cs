using System.Data.Common;
using System.Net;
using System.Net.NetworkInformation;
using System.Net.Sockets;
using CoachHop.Disk;
using CoachHop.Services;
using Microsoft.AspNetCore.Connections;
using Microsoft.AspNetCore.Hosting.Server;
using Microsoft.AspNetCore.Hosting.Server.Features;
using Microsoft.AspNetCore.Server.Kestrel.Core;

namespace CoachHop.Server;

/// <summary>
/// The server that friends join. It answers requests about their teams and chat; the other services run inside each player's game.
/// </summary>
public sealed class FriendServer : IAsyncDisposable
{
    const string Chat = "/chat_server/api/v1/ws/hs";
    const int MaxBodyLength = 1 << 16, MaxConnections = 1000;

    readonly FileStream folderLock;
    readonly Storage storage;
    readonly Service service;
    readonly WebApplication app;
    readonly Identity identity;
    readonly Uri? address;
    readonly Action<string> report;
    readonly PeriodicTimer backupTimer = new(TimeSpan.FromDays(1));
    Task backupTask = Task.CompletedTask;

    /// <param name="port">The port on which the server listens; 0 for any that is free.</param>
    /// <param name="report">Called with messages for the person who runs the server.</param>
    /// <param name="address">
    /// The server's address for friends outside the local network, with a port if that differs from <paramref name="port"/>.
    /// </param>
    /// <exception cref="IOException">Another server is using the folder, or something in it can't be used.</exception>
    public FriendServer(string folder, int port, Action<string> report, Uri? address = null)
    {
        Directory.CreateDirectory(folder);
        folderLock = LockFolder(folder);
        (this.report, this.address) = (report, address);
        storage = Open(Path.Combine(folder, "friends.db"));
        identity = Identity.LoadOrCreate(folder);
        var keys = new StoredKeys(storage);
        keys.ResetForCertificate(identity.Fingerprint);
        service = new(storage, keys, () => DateTime.UtcNow) { IsForFriends = true, InvitationCode = identity.Code };

        var builder = WebApplication.CreateSlimBuilder();
        // The log of requests would contain chat tokens. Anybody who has one can chat as its player until it expires.
        builder.Logging.ClearProviders();
        builder.WebHost.UseKestrelHttpsConfiguration().ConfigureKestrel(kestrel =>
        {
            kestrel.Limits.MaxRequestBodySize = MaxBodyLength;
            // Otherwise, a flood of connections could overload this computer.
            kestrel.Limits.MaxConcurrentConnections = kestrel.Limits.MaxConcurrentUpgradedConnections = MaxConnections;
            kestrel.AddServerHeader = false;
            kestrel.ListenAnyIP(port, listen =>
            {
                listen.UseHttps(identity.Certificate);
                // Excludes HTTP/2, with which each connection could carry a hundred requests at the same time.
                listen.Protocols = HttpProtocols.Http1;
            });
        });
        app = builder.Build();
        // Notices within half a minute that a game has gone without closing its connection.
        app.UseWebSockets(new() { KeepAliveInterval = TimeSpan.FromSeconds(15), KeepAliveTimeout = TimeSpan.FromSeconds(10) });
        app.Run(Answer);
    }

    /// <summary>
    /// The invitation with which friends join this server. It contains the port, which is known only after <see cref="Start"/>.
    /// </summary>
    public Invitation Invitation =>
        new([.. Addresses.Select(address => $"{address}:{Port}"), .. OutsideAddress], identity.Fingerprint, identity.Code);

    /// <exception cref="IOException">The port is taken or forbidden.</exception>
    public async Task Start()
    {
        backupTask = BackUpDaily();
        try
        {
            await app.StartAsync();
        }
        catch (Exception e) when (e is SocketException or IOException { InnerException: AddressInUseException })
        {
            throw new IOException($"The server can't use this port: {(e.InnerException ?? e).Message}. Choose another one with --port.", e);
        }
    }

    /// <summary>Waits until the server is stopped.</summary>
    public Task Wait() => app.WaitForShutdownAsync();

    public void Stop() => app.Lifetime.StopApplication();

    public async ValueTask DisposeAsync()
    {
        await app.DisposeAsync();
        backupTimer.Dispose();
        await backupTask;
        storage.Dispose();
        identity.Certificate.Dispose();
        folderLock.Dispose();
    }

    int Port => new Uri(app.Services.GetRequiredService<IServer>().Features.Get<IServerAddressesFeature>()!.Addresses.First()).Port;

    string[] OutsideAddress => address == null ? [] : [$"{address.Host}:{(address.Port < 0 ? Port : address.Port)}"];

    /// <summary>This computer's IPv4 addresses, or its loopback address if it isn't in a network.</summary>
    static IEnumerable<string> Addresses => NetworkInterface.GetAllNetworkInterfaces()
        .Where(network => network.OperationalStatus == OperationalStatus.Up && network.NetworkInterfaceType != NetworkInterfaceType.Loopback)
        .SelectMany(network => network.GetIPProperties().UnicastAddresses)
        .Where(found => found.Address.AddressFamily == AddressFamily.InterNetwork)
        .Select(found => $"{found.Address}").DefaultIfEmpty($"{IPAddress.Loopback}");

    /// <summary>
    /// Makes sure that no other running server uses the same folder. Otherwise, friends on one server would miss the messages of those on
    /// the other.
    /// </summary>
    static FileStream LockFolder(string folder)
    {
        try
        {
            var path = Path.Combine(folder, "in use");
            return FileRetry.Run(() => new FileStream(path, FileMode.OpenOrCreate, FileAccess.ReadWrite, FileShare.None));
        }
        catch (IOException e)
        {
            throw new IOException($"A server is already running with the teams in {folder}.", e);
        }
    }

    /// <summary>
    /// Opens the database when the server starts, so that a fault is reported to the person who runs the server, and not only noticed by
    /// the first friend who connects.
    /// </summary>
    Storage Open(string file)
    {
        // The file holds the players' secrets, so only its owner may read it.
        if (!File.Exists(file))
            PrivateFile.Write(file, []);
        var opened = new Storage(file, report);
        try
        {
            opened.OpenNow();
            return opened;
        }
        catch (DbException e)
        {
            throw new IOException($"{file} can't be opened: {e.Message}", e);
        }
    }

    /// <summary>Backs up the teams at the start and then once a day.</summary>
    async Task BackUpDaily()
    {
        do
        {
            try
            {
                storage.Copy();
            }
            catch (Exception e) when (e is DbException or IOException or UnauthorizedAccessException)
            {
                report($"The teams couldn't be backed up: {e.Message}");
            }
        }
        while (await backupTimer.WaitForNextTickAsync());
    }

    async Task Answer(HttpContext context)
    {
        if (context.Request.Path == Chat)
        {
            await ChatSocket.Serve(context, service, app.Lifetime.ApplicationStopping);
            return;
        }
        using var body = new MemoryStream();
        await context.Request.Body.CopyToAsync(body, context.RequestAborted);
        var headers = context.Request.Headers;
        var answer = service.Handle(new($"{context.Request.Path}", $"{headers["GameID"]}", $"{headers.Authorization}", body.ToArray()));
        context.Response.StatusCode = answer.Status;
        context.Response.ContentType = "application/json";
        await context.Response.WriteAsync(answer.Body, context.RequestAborted);
    }
}
