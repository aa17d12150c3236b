using System.Security.Cryptography;
using System.Security.Cryptography.X509Certificates;
using System.Text;
using CoachHop.Disk;
using CoachHop.Services;

namespace CoachHop.Server;

/// <summary>
/// The server's certificate, by which games recognise the server, and the code in its invitation, without which nobody can join. Both are
/// made at the first start.
/// </summary>
sealed record Identity(X509Certificate2 Certificate, string Code)
{
    const int CodeLength = 24;

    public string Fingerprint => Certificate.GetCertHashString(HashAlgorithmName.SHA256);

    /// <exception cref="IOException">The certificate is damaged.</exception>
    public static Identity LoadOrCreate(string folder)
    {
        var certificate = Path.Combine(folder, "certificate.pfx");
        var code = Path.Combine(folder, "code.txt");
        if (!File.Exists(certificate))
            PrivateFile.Write(certificate, CreateCertificate());
        // With an empty code, anybody could join.
        if (!File.Exists(code) || Read(code) == "")
            PrivateFile.Write(code, Encoding.ASCII.GetBytes(RandomNumberGenerator.GetHexString(CodeLength, lowercase: true)));
        return new(Load(certificate), Read(code));
    }

    static string Read(string path) => FileRetry.Run(() => File.ReadAllText(path)).Trim();

    /// <summary>
    /// Reads the certificate. A damaged one isn't replaced automatically, since a new one would invalidate all invitations.
    /// </summary>
    static X509Certificate2 Load(string path)
    {
        try
        {
            return X509CertificateLoader.LoadPkcs12(FileRetry.Run(() => File.ReadAllBytes(path)), null);
        }
        catch (CryptographicException e)
        {
            throw new IOException(
                $"{path} is damaged. Put a copy of it in its place, or delete it and send all your friends the new invitation.", e);
        }
    }

    /// <summary>
    /// Makes a certificate that is valid until 2120. Games recognise it by the fingerprint in the invitation, so no authority has to sign
    /// or renew it.
    /// </summary>
    static byte[] CreateCertificate()
    {
        using var key = ECDsa.Create(ECCurve.NamedCurves.nistP256);
        var request = new CertificateRequest("CN=Coach Hop", key, HashAlgorithmName.SHA256);
        using var made = request.CreateSelfSigned(new(2020, 1, 1, 0, 0, 0, TimeSpan.Zero), new(2120, 1, 1, 0, 0, 0, TimeSpan.Zero));
        return made.Export(X509ContentType.Pkcs12);
    }
}
