/*
 * Checks what becomes of a web page on its way to the player. ReadPage() cuts HTML into titles,
 * paragraphs and links, Message::Read() takes apart a link that speaks to the game, and
 * HovWebViewCustom loads pages from small servers started here. The page test runs frames until a
 * callback has written into a shared text, which is then compared.
 */
#include "platform/web/HovWebViewCustom.hpp"
#include "platform/web/PageParts.hpp"
#include "platform/WebViewManager.hpp"
#include "tests/hub/HubTest.hpp"
#include "tests/Widgets.hpp"

using namespace App;

TEST(PageParts, SayWhatThePageSays)
{
    using Kind = PagePart::Kind;
    // The sections show that the language chooses one of them and that an open paragraph ends
    // where the next begins. Entities are decoded once, so "&amp;lt;" becomes "&lt;" and no "<". A
    // tag cut off at the end is dropped. A link alone in its paragraph is one part; inside a
    // sentence, the sentence stays whole and the link follows it.
    const struct
    {
        const char *Html, *Language;
        std::vector<PagePart> Parts;
    } cases[] = {
        {"<title>x</title><section lang=\"en\">\n<h1>Terms</h1>\n<p>Be  kind.\n<p class=\"a\">To "
         "<b>all</b>.</p></section>"
         "<section lang=\"ja\"><h1>規約</h1><p>親切に。</p></section>",
            "en", {{Kind::Title, "Terms", ""}, {Kind::Paragraph, "Be kind.", ""}, {Kind::Paragraph, "To all.", ""}}},
        {"<section lang=\"en\"><h1>Terms</h1></section><section lang=\"ja\"><h1>規約</h1><p>親切に。</p></section>",
            "ja", {{Kind::Title, "規約", ""}, {Kind::Paragraph, "親切に。", ""}}},
        {"<html><head><title>x</title></head><body class=\"b\">a &lt; b &amp;lt; c<br/>d</body></html>", "en",
            {{Kind::Paragraph, "a < b &lt; c", ""}, {Kind::Paragraph, "d", ""}}},
        {"", "en", {}},
        {"<title>x</title><p>cut <b", "en", {{Kind::Paragraph, "cut", ""}}},
        {"<title>x</title><h2>More</h2><p><a href=\"a.html?b&amp;c\">Here</a></p><p>Or <a href=\"d\">there</a>.</p>",
            "en",
            {{Kind::Heading, "More", ""}, {Kind::Link, "Here", "a.html?b&c"}, {Kind::Paragraph, "Or there.", ""},
                {Kind::Link, "there", "d"}}},
        {"<title>x</title><ul><li>one</li><li>two</li></ul>", "en",
            {{Kind::Paragraph, "• one", ""}, {Kind::Paragraph, "• two", ""}}},
    };
    for (const auto& [html, language, parts] : cases)
        EXPECT_TRUE(ReadPage(html, language) == parts) << html;
}

TEST(PageMessage, IsReadOutOfItsLink)
{
    const auto message = HovWebViewCustom::Message::Read("app://GoThere/?a=1&b=x=y&c");
    EXPECT_EQ(message.Scheme, "app");
    EXPECT_EQ(message.Path, "GoThere");
    // An argument ends its name at the first "=", so "x=y" stays whole, and a name without "=" has
    // an empty value.
    EXPECT_EQ(message.Args, (std::map<std::string, std::string>{{"a", "1"}, {"b", "x=y"}, {"c", ""}}));
    EXPECT_EQ(HovWebViewCustom::Message::Read("nothing").Path, "");
}

using PageTest = HubTest;

TEST_F(PageTest, StandsWhereTheRedirectsHaveLed)
{
    using Server::HttpServer;
    StartWidgets();
    // Its address is outside WebRoot, so a redirect to it must lead to the browser and not into
    // the page.
    const HttpServer other({.OnRequest = [](const auto&) { return HttpServer::Answer{.Body = "<p>Trust me.</p>"}; }});
    const HttpServer own({.OnRequest = [&other](const HttpServer::Request& request)
        {
            return request.Path == "/moved" ? HttpServer::Answer{.Status = 302, .Location = "/here"}
                : request.Path == "/gone"   ? HttpServer::Answer{.Status = 302, .Location = other.Uri()}
                                            : HttpServer::Answer{.Body = "<p>Here.</p>"};
        }});
    // Has to be set before the page loads, as it says which addresses are the game's own.
    WebViewManager::WebRoot = own.Uri();
    std::string seen;
    AddressOpener = [&seen](const std::string& address)
    {
        seen = "browser " + address;
        return true;
    };
    const auto page = Instantiate(Template::Find("platform/WebViewWindow"))->GetInChildren<HovWebViewCustom>(true);
    page->OnPageFinished.Add(
        {this, [&seen](int64_t status, std::string url) { seen = std::to_string(status) + " " + url; }});
    const std::pair<const char*, std::string> cases[] = {{"here", "200 " + own.Uri() + "here"},
        {"moved", "200 " + own.Uri() + "here"}, {"gone", "browser " + other.Uri()}};
    for (const auto& [path, expected] : cases)
    {
        // Emptied before each load, because the loop below takes any text for the end of it.
        seen = {};
        page->Load(own.Uri() + path);
        while (seen.empty())
            FrameLoop::RunFrame();
        EXPECT_EQ(seen, expected);
    }

    // This server answers like the others but drops the connection.
    HttpServer cut({.OnRequest = [](const auto&) { return HttpServer::Answer{.Body = "<p>Be kind.</p>"}; }});
    cut.SetFault({.What = HttpServer::Fault::Kind::DroppedConnection});
    WebViewManager::WebRoot = cut.Uri();
    page->OnPageErrorReceived.Add({this, [&seen](int32_t, std::string) { seen = "not there"; }});
    seen = {};
    page->Load(cut.Uri());
    while (seen.empty())
        FrameLoop::RunFrame();
    EXPECT_EQ(seen, "not there") << "half a page isn't shown as an empty one";

    // Both are global and outlive the test, and the opener writes into a local variable of it.
    AddressOpener = {};
    WebViewManager::WebRoot = {};
}
