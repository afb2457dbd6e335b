using System.Globalization;
using System.Net;

namespace Starveil.Backend.Platform;

/// <summary>
/// A page for the player's browser: plain HTML that needs no script, in the language of the game.
/// </summary>
internal sealed class Page(HttpRequest request)
{
    private const string Style = """
        *{box-sizing:border-box}
        body{margin:0;min-height:100vh;display:flex;align-items:center;justify-content:center;padding:24px;
          background:radial-gradient(circle at 50% 20%,#551e50,#35123a 45%,#1e0a20);font:18px/1.5 system-ui,sans-serif;color:#381542}
        main{width:100%;max-width:440px;background:#fff8ec;border:3px solid #f1c066;border-radius:28px;padding:36px 32px;
          box-shadow:0 12px 40px #0008}
        .name{margin:0 0 4px;text-align:center;letter-spacing:.22em;font-size:13px;font-weight:700;color:#a96c28;text-transform:uppercase}
        h1{margin:0 0 20px;text-align:center;font-size:28px;line-height:1.2}
        p{margin:0 0 16px}
        label{display:block;margin:0 0 16px;font-weight:600;font-size:16px}
        input{display:block;width:100%;margin-top:6px;padding:12px 14px;font:inherit;font-weight:400;color:inherit;background:#fff;
          border:2px solid #dfc4a0;border-radius:14px}
        input:focus{outline:3px solid #f1c066;border-color:#a96c28}
        small{display:block;margin-top:4px;font-weight:400;font-size:14px;color:#7b5876}
        button{display:block;width:100%;margin:8px 0 0;padding:14px;font:inherit;font-weight:700;color:#fff;cursor:pointer;
          border:0;border-radius:18px;background:linear-gradient(#2fb87c,#179762);box-shadow:inset 0 -4px 0 #0b5f40}
        button.calm{background:linear-gradient(#8a57c8,#7241b4);box-shadow:inset 0 -4px 0 #462278}
        .problem{padding:10px 14px;border-radius:14px;background:#cf30561a;color:#861737;font-weight:600}
        .other{margin:20px 0 0;text-align:center;font-size:16px}
        a{color:#7241b4;font-weight:600}
        ul{list-style:none;margin:0;padding:0}
        li{padding:14px 0;border-top:1px solid #dfc4a0}
        """;

    private readonly string? m_Language = FindLanguage(request);

    /// <summary>Returns a text as HTML. If the id has no area in front, the text is one of the pages' own.</summary>
    public string Text(string id, params object[] filling) => Escape(Words(id, filling));

    /// <summary>Returns a text like <see cref="Text"/>, but not yet escaped for HTML.</summary>
    public string Words(string id, params object[] filling)
    {
        var text = ServerTexts.Find(id.Contains('/') ? id : $"SERVER/PAGES/{id}", m_Language) ?? id;
        return filling.Length == 0 ? text : string.Format(CultureInfo.InvariantCulture, text, filling);
    }

    /// <summary>Returns the name of a jewel. In English it is in the jewel's recipe.</summary>
    public string NameOf(int jewelId) => ServerTexts.Find($"JEWELRY/NAMES/TID_JEWEL_{jewelId}", m_Language)
        ?? GameContent.Definitions.m_JewelRecipes.Find(recipe => recipe.Id == jewelId)?.Name ?? "";

    /// <summary>
    /// Everything that comes from outside must go through here. The only HTML that is left afterwards is bold text and line breaks.
    /// </summary>
    public static string Escape(string? text) => WebUtility.HtmlEncode(text ?? "")
        .Replace("\n", "<br>", StringComparison.Ordinal)
        .Replace("&lt;b&gt;", "<b>", StringComparison.Ordinal).Replace("&lt;/b&gt;", "</b>", StringComparison.Ordinal);

    /// <param name="title">Plain text, which is escaped here.</param>
    /// <param name="body">HTML.</param>
    public IResult Show(string title, string body, int status = StatusCodes.Status200OK)
    {
        var headers = request.HttpContext.Response.Headers;
        headers.ContentSecurityPolicy = "default-src 'none'; style-src 'unsafe-inline'; form-action 'self'; frame-ancestors 'none'; base-uri 'none'";
        headers.CacheControl = "no-store";
        // The address of a page can contain the id of a sign-in, which other sites must not see.
        headers["Referrer-Policy"] = "no-referrer";
        return Results.Content($"""
            <!DOCTYPE html>
            <html lang="{m_Language ?? "en"}">
            <meta charset="utf-8"><meta name="viewport" content="width=device-width,initial-scale=1">
            <title>{Escape(title)} · Starveil</title>
            <style>{Style}</style>
            <main><p class="name">Starveil</p><h1>{Escape(title)}</h1>
            {body}
            </main>
            """, "text/html; charset=utf-8", statusCode: status);
    }

    /// <summary>Returns a form for the e-mail address and the password.</summary>
    /// <param name="intro">The id of the text above the form.</param>
    /// <param name="problem">The id of the text that says what was wrong with the last attempt; null for the first one.</param>
    public string LoginForm(string action, string intro, bool isNew, string mail, string? problem) => $"""
        <p>{Text(intro)}</p>
        {(problem == null ? "" : $"<p class=\"problem\" role=\"alert\">{Text(problem)}</p>")}
        <form method="post" action="{Escape(action)}">
        <label>{Text("TID_MAIL")}<input name="mail" type="email" autocomplete="username" required value="{Escape(mail)}"></label>
        <label>{Text("TID_PASSWORD")}<input name="password" type="password" required autocomplete="{(isNew ? "new-password" : "current-password")}">
        {(isNew ? $"<small>{Text("TID_PASSWORD_HINT")}</small>" : "")}</label>
        <button>{Text(isNew ? "TID_SIGNUP" : "TID_LOGIN")}</button>
        </form>
        """;

    /// <summary>Returns the language that the game asks for, or else the one that the browser prefers.</summary>
    private static string? FindLanguage(HttpRequest request)
    {
        var browsers = request.GetTypedHeaders().AcceptLanguage.OrderByDescending(language => language.Quality ?? 1);
        return ServerTexts.FindLanguage([$"{request.Query["lang"]}", .. browsers.Select(language => $"{language.Value}")]);
    }
}
