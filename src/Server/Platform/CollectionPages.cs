/*
 * Serves two groups of pages that change a player's certified jewels. The mint pages find the
 * player through the mint row that the address names, while the collection pages find them through
 * an account cookie set by the login. Both make their changes through PlayerStore, and the forms
 * come back to these same routes. Giving away ends in a redirect to the collection, which then
 * shows the list or, without a valid cookie, the login form.
 */
using Starveil.Backend.Jewels;
using Starveil.Backend.SignIn;

namespace Starveil.Backend.Platform;

/// <summary>Pages on which players decide about the certificates that they have requested, and see or give away their certified jewels.</summary>
internal static class CollectionPages
{
    private const string Cookie = "account";

    public static void MapCollectionPages(this IEndpointRouteBuilder platform)
    {
        // No sign-in needed: only the player's game knows the id in the address.
        platform.MapGet("mint/{id}", async (string id, HttpRequest request, Database database) =>
            ShowMint(new Page(request), await database.Read(work => work.FindMint(id)) ?? throw new Refusal(StatusCodes.Status404NotFound)));
        platform.MapPost("mint/{id}", DecideMint);

        platform.MapGet("collection", ShowCollection);
        platform.MapPost("collection/login", async (HttpRequest request, Accounts accounts, Tokens tokens) =>
        {
            var form = await request.ReadForm();
            // Interpolation turns a missing field into an empty string, so LogIn never gets null.
            var (account, problem) = await accounts.LogIn($"{form["mail"]}", $"{form["password"]}", Limits.AddressOf(request.HttpContext));
            if (account == null) return ShowLogin(new Page(request), $"{request.QueryString}", problem);
            // Without an expiry date the cookie lasts for the browser session. The path must cover
            // both the list and "collection/give", or the browser would not send it there.
            request.HttpContext.Response.Cookies.Append(Cookie, tokens.CreateAccount(account), new()
            {
                HttpOnly = true,
                Secure = request.IsHttps,
                SameSite = SameSiteMode.Strict,
                Path = "/velk/collection",
            });
            // Redirecting makes the browser load the list with a GET, so reloading does not send
            // the password again. The query goes along because it can hold the language.
            return Results.Redirect($"/velk/collection{request.QueryString}");
        });
        platform.MapPost("collection/give", async (HttpRequest request, Tokens tokens, Database database, PlayerStore players) =>
        {
            var jewel = $"{(await request.ReadForm())["jewel"]}";
            // If nobody is signed in, nothing is given away, and the redirect below leads to the
            // login form.
            if (await FindPlayer(request, tokens, database) is { } player)
                await players.Change(player, change => Certificates.GiveAway(change, jewel));
            return Results.Redirect($"/velk/collection{request.QueryString}");
        });
    }

    private static async Task<IResult> DecideMint(string id, HttpRequest request, Database database, PlayerStore players)
    {
        var mint = await database.Read(work => work.FindMint(id)) ?? throw new Refusal(StatusCodes.Status404NotFound);
        // The answer is checked before the player is locked. A missing one becomes an empty string
        // and is refused with 400 like any other unknown word.
        var isWanted = $"{(await request.ReadForm())["answer"]}" switch
        {
            "yes" => true,
            "no" => false,
            _ => throw new Refusal(StatusCodes.Status400BadRequest),
        };
        await players.Change(mint.Player, async change =>
        {
            // "No" skips Write and cancels at once. "Yes" tries Write first and cancels only if
            // that returns null, so a certificate that can't be written does not leave the mint
            // open.
            if (!isWanted || await Certificates.Write(change, id, mint) == null) await Certificates.Cancel(change, id);
        });
        // Read the row again, because the one above still has the state from before the decision.
        return ShowMint(new Page(request), (await database.Read(work => work.FindMint(id)))!);
    }

    private static IResult ShowMint(Page page, MintRow mint)
    {
        // The asset must begin with the jewel's number, followed by an underscore if there is
        // more: "25_7" gives 25. Anything else in front makes the parsing throw.
        var name = page.NameOf(int.Parse(mint.Asset.Split('_')[0], System.Globalization.CultureInfo.InvariantCulture));
        // A mint that is neither done nor cancelled gets the form. It has no action, so it posts
        // to the address of this page.
        return page.Show(name, mint.State switch
        {
            MintsTable.DONE => $"<p>{page.Text("TID_CERTIFIED", name, mint.Number)}</p>",
            MintsTable.CANCELLED => $"<p>{page.Text("TID_NOT_CERTIFIED")}</p>",
            _ => $"""
                <p>{page.Text("TID_CERTIFY_TEXT", name)}</p>
                <form method="post">
                <button name="answer" value="yes">{page.Text("POPUPS/BUTTONS/TID_MINT")}</button>
                <button class="calm" name="answer" value="no">{page.Text("POPUPS/BUTTONS/TID_CANCEL")}</button>
                </form>
                """,
        });
    }

    private static async Task<IResult> ShowCollection(HttpRequest request, Tokens tokens, Database database, PlayerStore players)
    {
        var page = new Page(request);
        if (await FindPlayer(request, tokens, database) is not { } player) return ShowLogin(page, $"{request.QueryString}", problem: null);

        // A PlayerChange first applies what has happened to the player meanwhile, so the list is
        // up to date. FindAll makes a separate list, which is used after the change has ended.
        var jewels = await players.Change(player, change => change.Document.m_Jewels.FindAll(jewel => jewel.IsCollectible()));
        // Each jewel has its own form, whose button carries the collectible id that
        // "collection/give" reads as "jewel".
        var rows = jewels.Select(jewel => $"""
            <li><b>{Page.Escape(page.NameOf(jewel.defId))}</b><br>{page.Text("TID_NUMBER", jewel.collectibleData!.number)}
            <form method="post" action="/velk/collection/give{Page.Escape($"{request.QueryString}")}">
            <button class="calm" name="jewel" value="{Page.Escape(jewel.GetCollectibleId())}">{page.Text("TID_GIVE_AWAY")}</button></form></li>
            """);
        var list = jewels.Count == 0 ? $"<p>{page.Text("TID_COLLECTION_EMPTY")}</p>" : $"<ul>{string.Concat(rows)}</ul>";
        return page.Show(page.Words("TID_COLLECTION"), list);
    }

    private static IResult ShowLogin(Page page, string query, string? problem) =>
        page.Show(
            page.Words("TID_COLLECTION"), page.LoginForm($"/velk/collection/login{query}", "TID_COLLECTION_LOGIN", isNew: false, mail: "", problem));

    /// <summary>Returns the player who is signed in on this page; null if nobody is.</summary>
    private static async Task<string?> FindPlayer(HttpRequest request, Tokens tokens, Database database) =>
        tokens.ReadAccount(request.Cookies[Cookie]) is { } account ? await database.Read(work => work.FindPlayerOfAccount(account)) : null;
}
