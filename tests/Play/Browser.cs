namespace Starveil.Play;

/// <summary>The browser of this desktop: programs open pages in it, and somebody fills in the forms there.</summary>
internal sealed class Browser : IDisposable
{
    private const string Path = "PATH";

    private readonly string m_Page;
    private readonly string? m_Programs = Environment.GetEnvironmentVariable(Path);
    private readonly HttpClient m_Http = new();

    /// <param name="folder">Where there is room for a program and for the address that it is given.</param>
    public Browser(string folder)
    {
        var program = System.IO.Path.Combine(folder, "xdg-open");
        m_Page = System.IO.Path.Combine(folder, "page");
        // In one step, so that nobody reads half an address.
        File.WriteAllText(program, $"#!/bin/sh\nprintf %s \"$1\" > '{m_Page}.new' && mv '{m_Page}.new' '{m_Page}'\n");
        if (!OperatingSystem.IsWindows()) File.SetUnixFileMode(program, UnixFileMode.UserRead | UnixFileMode.UserExecute);
        Environment.SetEnvironmentVariable(Path, $"{folder}:{m_Programs}");
    }

    /// <summary>A program has opened a page that nobody has dealt with yet.</summary>
    public bool HasPage => File.Exists(m_Page);

    /// <summary>Fills in the page that is open and closes it.</summary>
    public void SignIn(string mail, string password)
    {
        var page = new Uri(File.ReadAllText(m_Page));
        File.Delete(m_Page);
        var question = m_Http.GetStringAsync(page).Result;
        if (!question.Contains("<form", StringComparison.Ordinal)) throw new InvalidOperationException($"{page} asks for nothing.");
        using var form = new FormUrlEncodedContent(new Dictionary<string, string> { ["mail"] = mail, ["password"] = password });
        using var reply = m_Http.PostAsync(page, form).Result;
        var answer = reply.Content.ReadAsStringAsync().Result;
        if (answer.Contains("<form", StringComparison.Ordinal)) throw new InvalidOperationException($"The page asks again: {answer}");
    }

    public void Dispose()
    {
        m_Http.Dispose();
        Environment.SetEnvironmentVariable(Path, m_Programs);
    }
}
