/*
 * Gives small pages to ReadPage and compares the heading and body it finds for a language.
 */
#include "platform/PageText.hpp"
#include "tests/Main.hpp"

using namespace App;

TEST(PageText, SaysWhatThePageSays)
{
    // The section in the wanted language wins, runs of spaces shrink to one, and paragraphs and br
    // begin new lines. Entities are decoded once, so "&amp;lt;" becomes "&lt;". A tag cut off at
    // the end is dropped.
    const struct
    {
        const char *Html, *Language, *Heading, *Body;
    } cases[] = {
        {"<title>x</title><section lang=\"en\">\n<h1>Terms</h1>\n<p>Be  kind.\n<p class=\"a\">To "
         "<b>all</b>.</p></section>"
         "<section lang=\"ja\"><h1>規約</h1><p>親切に。</p></section>",
            "en", "Terms", "Be kind.\nTo all."},
        {"<section lang=\"en\"><h1>Terms</h1></section><section lang=\"ja\"><h1>規約</h1><p>親切に。</p></section>",
            "ja", "規約", "親切に。"},
        {"<html><head><title>x</title></head><body class=\"b\">a &lt; b &amp;lt; c<br/>d</body></html>", "en", "",
            "a < b &lt; c\nd"},
        {"", "en", "", ""},
        {"<title>x</title><p>cut <b", "en", "", "cut"},
    };
    for (const auto& [html, language, heading, body] : cases)
    {
        const PageText text = ReadPage(html, language);
        EXPECT_EQ(text.Heading, heading);
        EXPECT_EQ(text.Body, body);
    }
}
