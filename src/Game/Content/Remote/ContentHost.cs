using System.Security.Cryptography;
using System.Text;
using System.Text.Json;
using SkiaSharp;
using Starveil.Tutorials;

namespace Starveil.Content;

/// <summary>
/// The server with content that did not come with the program. Its catalogue has a hash of every file, so that a file is downloaded once, again after
/// a change, and never kept if it is damaged.
/// </summary>
public sealed class ContentHost : IAssetSource
{
    public const string SOURCE = "remote";

    private const string CatalogueFile = "catalogue.json", Folder = "LocalFiles/RemoteContent";
    private const int LargestFile = 256 * 1024 * 1024, LargestCatalogue = 16 * 1024 * 1024;

    // An incomplete catalogue must not replace a complete one.
    private static readonly JsonSerializerOptions Complete = new(JsonSerializerOptions.Web)
    {
        RespectNullableAnnotations = true,
        RespectRequiredConstructorParameters = true,
    };

    private readonly Uri? m_Address;

    // No limit for the whole download, because large files take long. What counts is that more data keeps arriving.
    private readonly HttpClient m_Http = new() { Timeout = Timeout.InfiniteTimeSpan };
    private readonly Lock m_Files = new();
    private Dictionary<string, Entry>? m_Catalogue;

    /// <param name="address">Includes the password, such as https://:secret@content.example/. If null or empty, there is no content.</param>
    public ContentHost(string? address)
    {
        if (string.IsNullOrEmpty(address)) return;
        var whole = new UriBuilder(address);
        Password = Uri.UnescapeDataString(whole.Password);
        (whole.UserName, whole.Password, whole.Path) = ("", "", whole.Path.TrimEnd('/') + "/");
        m_Address = whole.Uri;
    }

    /// <summary>The host in the environment variable STARVEIL_CONTENT.</summary>
    public static ContentHost FromSettings() => new(Environment.GetEnvironmentVariable("STARVEIL_CONTENT"));

    public string Password { get; } = "";

    /// <summary>Completes every request to the host before it is sent.</summary>
    public Action<HttpRequestMessage>? m_WebRequestHook { get; set; }

    /// <summary>How long the host may send nothing before a download fails.</summary>
    internal TimeSpan Patience { get; init; } = TimeSpan.FromSeconds(30);

    /// <summary>Downloads the catalogue, and deletes files that are no longer in it.</summary>
    public async Task UpdateCatalogue()
    {
        if (m_Address == null) return;
        var text = Encoding.UTF8.GetString(await Fetch(CatalogueFile, LargestCatalogue).ConfigureAwait(false));
        var catalogue = Parse(text);
        var current = catalogue.Values.Select(PathOf).ToHashSet();
        lock (m_Files)
        {
            m_Catalogue = catalogue;
            SafeFile.Write(KeptCatalogue, text);
            foreach (var file in Directory.CreateDirectory(DataPath(Folder)).GetFiles())
                if (!current.Contains(file.FullName)) file.Delete();
        }
    }

    public async Task<IReadOnlyList<string>> FindLabelled(string label)
    {
        if (m_Address == null) return [];
        var catalogue = await GetCatalogue().ConfigureAwait(false);
        return [.. catalogue.Where(file => file.Value.Labels.Contains(label)).Select(file => file.Key)];
    }

    public async Task<long> GetDownloadSize(string name)
    {
        var entry = await Find(name).ConfigureAwait(false);
        return File.Exists(PathOf(entry)) ? 0 : entry.Size;
    }

    public async Task Download(string name, IProgress<float>? progress)
    {
        var entry = await Find(name).ConfigureAwait(false);
        if (entry.Size > LargestFile) throw new InvalidDataException($"{name} is too large.");
        var bytes = await Fetch(name, entry.Size, progress).ConfigureAwait(false);
        if (!entry.Hash.Equals(HashOf(bytes), StringComparison.OrdinalIgnoreCase))
            throw new InvalidDataException($"{name} does not match its hash in the catalogue.");
        lock (m_Files)
        {
            // Another request may have stored the same file.
            if (!File.Exists(PathOf(entry))) SafeFile.Write(PathOf(entry), bytes);
        }
    }

    public async Task<object> Load(string name)
    {
        var bytes = await File.ReadAllBytesAsync(PathOf(await Find(name).ConfigureAwait(false))).ConfigureAwait(false);
        return Path.GetFileName(name) switch
        {
            "tutorials.json" => JsonSerializer.Deserialize<TutorialData>(bytes, JsonSerializerOptions.Web)!,
            "sprites.json" => ReadSprites(bytes),
            _ => ImagePicture.Decode(bytes),
        };
    }

    private static string KeptCatalogue => DataPath(Folder + ".json");

    private static string DataPath(string name) => PersistentManagers.Instance.DataFolder.PathOf(name);

    private static Dictionary<string, Entry> Parse(string text) => JsonSerializer.Deserialize<Dictionary<string, Entry>>(text, Complete)!;

    private static string HashOf(byte[] bytes) => Convert.ToHexString(SHA256.HashData(bytes));

    /// <summary>A file is stored under the hash of its content, whatever its name is.</summary>
    private static string PathOf(Entry entry) => DataPath($"{Folder}/{Convert.ToHexString(Convert.FromHexString(entry.Hash))}");

    /// <summary>Reads the files of the pictures, by id.</summary>
    private static RemoteSprites ReadSprites(byte[] bytes)
    {
        var files = JsonSerializer.Deserialize<Dictionary<string, string>>(bytes)!;
        return new RemoteSprites { m_RemoteSprites = files.ToDictionary(file => file.Key, file => new AssetReference(SOURCE, file.Value)) };
    }

    private async Task<Entry> Find(string name)
    {
        if (m_Address == null) throw new InvalidOperationException("There is no content host.");
        var catalogue = await GetCatalogue().ConfigureAwait(false);
        return catalogue.GetValueOrDefault(name) ?? throw new KeyNotFoundException($"The content host has no {name}.");
    }

    /// <summary>The current catalogue. If the host cannot be reached or sends nonsense, the last one that was stored.</summary>
    private async Task<Dictionary<string, Entry>> GetCatalogue()
    {
        if (m_Catalogue != null) return m_Catalogue;
        try
        {
            await UpdateCatalogue().ConfigureAwait(false);
        }
        catch (Exception) when (File.Exists(KeptCatalogue))
        {
            m_Catalogue ??= Parse(await File.ReadAllTextAsync(KeptCatalogue).ConfigureAwait(false));
        }
        return m_Catalogue!;
    }

    /// <summary>Downloads a file, as long as more data keeps arriving and the file does not exceed its size.</summary>
    private async Task<byte[]> Fetch(string name, int mostBytes, IProgress<float>? progress = null)
    {
        using var silence = new CancellationTokenSource(Patience);
        using var request = new HttpRequestMessage(HttpMethod.Get, new Uri(m_Address!, Uri.EscapeDataString(name)));
        m_WebRequestHook?.Invoke(request);
        try
        {
            using var reply = await m_Http.SendAsync(request, HttpCompletionOption.ResponseHeadersRead, silence.Token).ConfigureAwait(false);
            await using var stream = await reply.EnsureSuccessStatusCode().Content.ReadAsStreamAsync(silence.Token).ConfigureAwait(false);
            var (file, part) = (new MemoryStream(), new byte[64 * 1024]);
            for (int count; (count = await stream.ReadAsync(part, silence.Token).ConfigureAwait(false)) > 0; silence.CancelAfter(Patience))
            {
                file.Write(part, 0, count);
                if (file.Length > mostBytes) throw new InvalidDataException($"{name} is longer than the catalogue says.");
                progress?.Report(file.Length / (float)mostBytes);
            }
            return file.ToArray();
        }
        catch (OperationCanceledException)
        {
            throw new TimeoutException($"The content host stopped sending {name}.");
        }
    }

    /// <param name="Hash">SHA-256 of the contents.</param>
    private sealed record Entry(int Size, string Hash, string[] Labels);
}
