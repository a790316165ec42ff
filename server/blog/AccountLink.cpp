/*
 * Answers the two pages that tie a player to a name on the microblog. Both find the account by the
 * session in the request's headers and derive the same name from it, so nothing has to be
 * remembered between them. The first page only asks and links to the second. That one stores the
 * name with the account and then offers a link that hands the same name to the game.
 */
#include "server/blog/AccountLink.hpp"

#include "data/user/Clone.hpp"
#include "records/user/profile.hpp"
#include "records/user/user_data.hpp"
#include "server/blog/Microblog.hpp"

#include <cctype>

namespace Server
{

namespace
{

constexpr std::string_view SessionCookie = ".ruentoioft_pv=";

Ref<ServerAccount> FindPlayer(const GameServer& game, std::string_view headers)
{
    const size_t at = headers.find(SessionCookie);
    if (at == headers.npos)
        return nullptr;
    std::string_view session = headers.substr(at + SessionCookie.size());
    // The value ends at the next ';' or line end. With neither, find_first_of gives npos, and
    // substr takes all that is left.
    session = session.substr(0, session.find_first_of("\n;"));
    // An account that was moved away has an empty SessionId, so an empty cookie must match nobody.
    for (const auto& [userId, account] : game.Accounts().All())
        if (!session.empty() && account->SessionId == session)
            return account;
    return nullptr;
}

// "tarry_7919"
std::string MakeName(const ServerAccount& account)
{
    std::string name;
    // The test for ASCII comes first, so the bytes of other scripts drop out. What is left can
    // stand in a link and in HTML as it is.
    for (const char letter : account.UserData->Profile->UserName)
        if (uint8_t(letter) < 0x80 && std::isalnum(uint8_t(letter)))
            name += char(std::tolower(uint8_t(letter)));
    // "Tarry!" with the friend code 120007919 becomes "tarry_7919". Leading zeros are lost: a code
    // that ends in 0042 gives "_42".
    return (name.empty() ? "sailor" : name) + "_" + std::to_string(account.FriendCode % 10000);
}

HttpServer::Answer MakePage(const std::string& name, const char* english, const char* japanese, const std::string& link,
    const char* linkEnglish, const char* linkJapanese)
{
    const auto section = [&](const char* language, const char* text, const char* word)
    {
        return "<section lang=\"" + std::string(language) + "\"><p>@" + name + "</p><p>" + text + "</p><p><a href=\""
            + link + "\">" + word + "</a></p></section>\n";
    };
    return Microblog::MakePage("Hovra", section("en", english, linkEnglish) + section("ja", japanese, linkJapanese));
}

} // namespace

HttpServer::Answer AnswerLink(GameServer& game, std::string_view page, std::string_view headers)
{
    const Ref<ServerAccount> known = FindPlayer(game, headers);
    if (!known)
        return {.Body = "nobody is logged in", .Status = 403, .ContentType = "text/plain"};
    const std::string name = MakeName(*known);
    if (page == "Link")
        return MakePage(name, "This is your page. May the game know it?",
            "あなたのページです。ゲームに教えてもいいですか", "/Blog/Linked", "It may", "教える");
    // The name goes into a clone, which Save puts in the old account's place only once it is
    // written.
    const auto account = Clone(known);
    account->UserData->Profile->TwitterAccount = Text(name);
    if (!game.Accounts().Save(account))
        return {.Body = "the player could not be saved", .Status = 500, .ContentType = "text/plain"};
    return MakePage(name, "Written down. Now the game wants to hear it from you.",
        "書きとめました。あとは、ゲームに伝えるだけです", "comdrellzirn496://HovraSnsAuth?param=" + name,
        "Tell the game", "ゲームに伝える");
}

} // namespace Server
