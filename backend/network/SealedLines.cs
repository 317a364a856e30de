/*
 * Puts TLS over connections, with one self-signed certificate that is loaded from the folder or
 * made there. A cover comes in two forms: over a Stream, as the presence server uses it, and as a
 * step in the web server's chain of connection handlers. The second builds on the first: Both
 * shows the connection's pipes as a stream, and Pipes holds the pipes made over the encrypted
 * stream. Seal is derived from the certificate, so it stays the same as long as the file does.
 * OwnersFile does the writing, for the server key as well.
 */
using System.IO.Pipelines;
using System.Net;
using System.Net.Security;
using System.Security.Cryptography;
using System.Security.Cryptography.X509Certificates;
using Api;
using Microsoft.AspNetCore.Connections;

namespace Quorvale.Backend;

/// <summary>Encrypts what leaves this machine, with a certificate that the backend makes on its first start and keeps.</summary>
internal sealed class SealedLines : IDisposable
{
    private const string FileName = "server.pfx";
    private static readonly TimeSpan Patience = TimeSpan.FromSeconds(10);

    private readonly X509Certificate2 certificate;

    /// <param name="folder">Where it is kept; nowhere where there is none.</param>
    public SealedLines(string? folder)
    {
        // Without a folder the certificate lives in memory alone, and the next start has another
        // Seal.
        var file = folder == null ? null : Path.Combine(folder, FileName);
        certificate = file != null && File.Exists(file) ? X509CertificateLoader.LoadPkcs12FromFile(file, null) : Make(file);
        Seal = Api.Seal.Of(certificate);
    }

    public string Seal { get; }

    public void Dispose() => certificate.Dispose();

    /// <summary>The stream itself within this machine; otherwise a sealed one over it.</summary>
    public async Task<Stream> Cover(Stream line, EndPoint? here)
    {
        // An unknown local end does not match the pattern, so such a line is encrypted.
        if (here is IPEndPoint { Address: var address } && Api.Seal.IsHere(address)) return line;
        var cover = new SslStream(line);
        // The limit holds for the handshake alone: after ten seconds it throws
        // OperationCanceledException. The caller still has the plain stream then, and has to close
        // it.
        using var limit = new CancellationTokenSource(Patience);
        await cover.AuthenticateAsServerAsync(new SslServerAuthenticationOptions { ServerCertificate = certificate }, limit.Token);
        return cover;
    }

    public ConnectionDelegate Cover(ConnectionDelegate next) => async line =>
    {
        var plain = line.Transport;
        Stream cover;
        // Nothing has been passed to next yet, so a failed handshake ends in an abort and no
        // request is read from the line.
        try { cover = await Cover(new Both(plain), line.LocalEndPoint); }
        catch (Exception error) when (error is IOException or System.Security.Authentication.AuthenticationException or OperationCanceledException)
        {
            line.Abort();
            return;
        }
        // Within this machine Cover gives back the Both it was handed. The line then goes on with
        // its own transport, without the detour through streams.
        if (cover is not SslStream)
        {
            await next(line);
            return;
        }
        await using (cover)
        {
            // Everything further along reads and writes through line.Transport, so swapping it is
            // enough to encrypt the whole connection. The finally puts the plain pipes back before
            // the cover is disposed, because whoever owns the connection expects its own.
            line.Transport = new Pipes(PipeReader.Create(cover), PipeWriter.Create(cover));
            try { await next(line); }
            finally { line.Transport = plain; }
        }
    };

    private static X509Certificate2 Make(string? file)
    {
        using var key = ECDsa.Create(ECCurve.NamedCurves.nistP256);
        var request = new CertificateRequest("CN=Quorvale", key, HashAlgorithmName.SHA256);
        // Clocks go wrong. Games know it by its seal, not by its age.
        using var made = request.CreateSelfSigned(new DateTimeOffset(2000, 1, 1, 0, 0, 0, TimeSpan.Zero),
            new DateTimeOffset(2100, 1, 1, 0, 0, 0, TimeSpan.Zero));
        // The certificate in use is loaded from the same bytes that go to the file, so the first
        // run and later ones present the same one, and both the key and the first copy can be
        // disposed here.
        var bytes = made.Export(X509ContentType.Pfx);
        if (file != null)
        {
            Directory.CreateDirectory(Path.GetDirectoryName(file)!);
            OwnersFile.Write(file, bytes);
        }
        return X509CertificateLoader.LoadPkcs12(bytes, null);
    }

    private sealed record Pipes(PipeReader Input, PipeWriter Output) : IDuplexPipe;

    /// <summary>A connection's two pipes as one stream.</summary>
    private sealed class Both(IDuplexPipe line) : Stream
    {
        /// <summary>
        /// The pipes belong to the connection, so they are left open when these streams are closed.
        /// </summary>
        private readonly Stream from = line.Input.AsStream(leaveOpen: true), to = line.Output.AsStream(leaveOpen: true);

        public override bool CanRead => true;
        public override bool CanWrite => true;
        public override bool CanSeek => false;
        public override long Length => throw new NotSupportedException();
        public override long Position { get => throw new NotSupportedException(); set => throw new NotSupportedException(); }

        public override int Read(byte[] buffer, int offset, int count) => from.Read(buffer, offset, count);
        public override ValueTask<int> ReadAsync(Memory<byte> buffer, CancellationToken cancellation = default) => from.ReadAsync(buffer, cancellation);
        public override void Write(byte[] buffer, int offset, int count) => to.Write(buffer, offset, count);
        public override ValueTask WriteAsync(ReadOnlyMemory<byte> buffer, CancellationToken cancellation = default) => to.WriteAsync(buffer, cancellation);
        public override void Flush() => to.Flush();
        public override Task FlushAsync(CancellationToken cancellation) => to.FlushAsync(cancellation);
        public override long Seek(long offset, SeekOrigin origin) => throw new NotSupportedException();
        public override void SetLength(long value) => throw new NotSupportedException();
    }
}

/// <summary>A file that nobody but its owner can read, whole or not there.</summary>
internal static class OwnersFile
{
    public static void Write(string file, byte[] bytes)
    {
        // The new file lies beside the old one, so the move at the end is a rename within one
        // folder, and a reader finds the old content or the new but no half of it. A leftover from
        // a broken run is deleted first, since CreateNew fails on a file that exists.
        var half = file + ".new";
        File.Delete(half);
        var options = new FileStreamOptions { Mode = FileMode.CreateNew, Access = FileAccess.Write };
        // The rights are given as the file is created, so there is no moment when others could
        // open it. Windows does not support this option; there the folder's rights apply.
        if (!OperatingSystem.IsWindows()) options.UnixCreateMode = UnixFileMode.UserRead | UnixFileMode.UserWrite;
        using (var stream = new FileStream(half, options))
        {
            stream.Write(bytes);
            // The bytes must be on the disk before the name points to them, or a power cut could
            // leave an empty file under the final name.
            stream.Flush(flushToDisk: true);
        }
        File.Move(half, file, overwrite: true);
    }
}
