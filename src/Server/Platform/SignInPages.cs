using Starveil.Backend.SignIn;

namespace Starveil.Backend.Platform;

/// <summary>Pages on which players sign in or create an account. This completes the sign-in that their game is waiting for.</summary>
internal static class SignInPages
{
    public static void MapSignInPages(this IEndpointRouteBuilder platform)
    {
        // By default, show the form that most people need. It has a link to the other one.
        platform.MapGet("", (HttpRequest request) => Show(request, isNew: true));
        platform.MapGet("signup", (HttpRequest request) => Show(request, isNew: true));
        platform.MapGet("login", (HttpRequest request) => Show(request, isNew: false));
        platform.MapPost("signup", (HttpRequest request, Accounts accounts, Tokens tokens, Database database) =>
            Take(request, tokens, database, isNew: true, accounts.SignUp));
        platform.MapPost("login", (HttpRequest request, Accounts accounts, Tokens tokens, Database database) =>
            Take(request, tokens, database, isNew: false, (mail, password) =>
                accounts.LogIn(mail, password, Limits.AddressOf(request.HttpContext))));
    }

    private static IResult Show(HttpRequest request, bool isNew, string mail = "", string? problem = null)
    {
        var (page, query) = (new Page(request), $"{request.QueryString}");
        var (path, other) = isNew ? ("signup", "login") : ("login", "signup");
        return page.Show(page.Words(isNew ? "TID_SIGNUP" : "TID_LOGIN"), $"""
            {page.LoginForm($"/velk/{path}{query}", isNew ? "MENUS/FRIENDS/TID_ABOUT_ACCOUNT" : "TID_LOGIN_INTRO", isNew, mail, problem)}
            <p class="other"><a href="/velk/{other}{Page.Escape(query)}">{page.Text(isNew ? "TID_HAVE_ACCOUNT" : "TID_NO_ACCOUNT")}</a></p>
            """);
    }

    private static async Task<IResult> Take(
        HttpRequest request, Tokens tokens, Database database, bool isNew, Func<string, string, Task<(string? Id, string? Problem)>> enter)
    {
        var (page, attempt, form) = (new Page(request), $"{request.Query["authId"]}", await request.ReadForm());
        var (mail, password, now) = ($"{form["mail"]}", $"{form["password"]}", GameClock.UtcNow.ToUnixTimeMilliseconds());
        // Check first, so that nobody creates an account for a sign-in that is over.
        if (await database.Read(work => work.FindAttempt(attempt)) is not { Account: null } waiting || waiting.Until < now) return TellTooLate(page);

        var (account, problem) = await enter(mail, password);
        if (account == null) return Show(request, isNew, mail, problem);
        // Encrypt the token only once: this takes long, and the game may ask for it any number of times.
        var token = AuthTokenCipher.Encrypt(tokens.CreateAccount(account), waiting.Key);
        return await database.Change(work => work.SettleAttempt(attempt, account, token, now))
            ? page.Show(page.Words("TID_DONE"), $"<p>{page.Text("TID_DONE_TEXT")}</p>")
            : TellTooLate(page);
    }

    private static IResult TellTooLate(Page page) =>
        page.Show(page.Words("TID_TOO_LATE"), $"<p>{page.Text("TID_TOO_LATE_TEXT")}</p>", StatusCodes.Status410Gone);
}
