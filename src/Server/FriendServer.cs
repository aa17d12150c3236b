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

/// <summary>Puts what friends do together on a port: everything else stays at home, in their games.</summary>
public sealed class FriendServer : IAsyncDisposable
{
    const string Chat = "/chat_server/api/v1/ws/hs";
    const int LongestBody = 1 << 16, MostConnections = 1000;

    readonly FileStream claim;
    readonly Storage storage;
    readonly Service service;
    readonly WebApplication app;
    readonly Identity identity;
    readonly Uri? address;
    readonly Action<string> report;
    readonly PeriodicTimer day = new(TimeSpan.FromDays(1));
    Task copying = Task.CompletedTask;

    /// <param name="port">0 for any that is free.</param>
    /// <param name="report">Hears what whoever runs the server should know.</param>
    /// <param name="address">How it is found from outside the house, with a port if that is another one there.</param>
    /// <exception cref="IOException">A server is running with this folder already, or something in it can't be used.</exception>
    public FriendServer(string folder, int port, Action<string> report, Uri? address = null)
    {
        Directory.CreateDirectory(folder);
        claim = Claim(folder);
        (this.report, this.address) = (report, address);
        storage = Open(Path.Combine(folder, "friends.db"));
        identity = Identity.In(folder);
        var keys = new StoredKeys(storage);
        keys.HoldFor(identity.Fingerprint);
        service = new(storage, keys, () => DateTime.UtcNow) { IsForFriends = true, Code = identity.Code };

        var builder = WebApplication.CreateSlimBuilder();
        // The log of requests would show the tokens by which players are known.
        builder.Logging.ClearProviders();
        builder.WebHost.UseKestrelHttpsConfiguration().ConfigureKestrel(kestrel =>
        {
            kestrel.Limits.MaxRequestBodySize = LongestBody;
            // Nobody can use up the computer on which it runs.
            kestrel.Limits.MaxConcurrentConnections = kestrel.Limits.MaxConcurrentUpgradedConnections = MostConnections;
            kestrel.AddServerHeader = false;
            kestrel.ListenAnyIP(port, listen =>
            {
                listen.UseHttps(identity.Certificate);
                // With the second version, each connection could bring a hundred requests at once.
                listen.Protocols = HttpProtocols.Http1;
            });
        });
        app = builder.Build();
        // A game that has gone without a word is noticed within half a minute.
        app.UseWebSockets(new() { KeepAliveInterval = TimeSpan.FromSeconds(15), KeepAliveTimeout = TimeSpan.FromSeconds(10) });
        app.Run(Answer);
    }

    /// <summary>Leads friends here.</summary>
    public Invitation Invitation =>
        new([.. Addresses.Select(address => $"{address}:{Port}"), .. OutsideAddress], identity.Fingerprint, identity.Code);

    /// <exception cref="IOException">The port is taken or forbidden.</exception>
    public async Task Start()
    {
        copying = Copy();
        try
        {
            await app.StartAsync();
        }
        catch (Exception e) when (e is SocketException or IOException { InnerException: AddressInUseException })
        {
            throw new IOException($"The server can't use this port: {(e.InnerException ?? e).Message}. Choose another one with --port.", e);
        }
    }

    /// <summary>Until somebody ends the program.</summary>
    public Task Wait() => app.WaitForShutdownAsync();

    public void Stop() => app.Lifetime.StopApplication();

    public async ValueTask DisposeAsync()
    {
        await app.DisposeAsync();
        day.Dispose();
        await copying;
        storage.Dispose();
        identity.Certificate.Dispose();
        claim.Dispose();
    }

    int Port => new Uri(app.Services.GetRequiredService<IServer>().Features.Get<IServerAddressesFeature>()!.Addresses.First()).Port;

    string[] OutsideAddress => address == null ? [] : [$"{address.Host}:{(address.Port < 0 ? Port : address.Port)}"];

    /// <summary>Those by which this computer is known in the house, or to itself where there is no network.</summary>
    static IEnumerable<string> Addresses => NetworkInterface.GetAllNetworkInterfaces()
        .Where(network => network.OperationalStatus == OperationalStatus.Up && network.NetworkInterfaceType != NetworkInterfaceType.Loopback)
        .SelectMany(network => network.GetIPProperties().UnicastAddresses)
        .Where(found => found.Address.AddressFamily == AddressFamily.InterNetwork)
        .Select(found => $"{found.Address}").DefaultIfEmpty($"{IPAddress.Loopback}");

    /// <summary>Two servers with the same teams would tell each friend half of what is said.</summary>
    static FileStream Claim(string folder)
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

    /// <summary>Whatever is wrong with the teams is said at the start, and not to the first friend who comes.</summary>
    Storage Open(string file)
    {
        // It holds the secrets by which friends are known.
        if (!File.Exists(file))
            OwnFile.Write(file, []);
        var opened = new Storage(file, report);
        try
        {
            opened.Begin();
            return opened;
        }
        catch (DbException e)
        {
            throw new IOException($"{file} can't be opened: {e.Message}", e);
        }
    }

    /// <summary>At the start and once a day.</summary>
    async Task Copy()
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
        while (await day.WaitForNextTickAsync());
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
