/*
 * Turns the HTML of a page into a plain heading and body. ReadPage() cuts out the section of the
 * language, or else the whole body, ReadLines() drops the tags and breaks the text into lines, and
 * Decode() puts in the signs last.
 */
#include "platform/PageText.hpp"

#include <algorithm>
#include <utility>

namespace App
{

namespace
{

// What stands between two marks; empty without them.
std::string_view Between(std::string_view text, std::string_view begin, std::string_view end)
{
    const size_t from = text.find(begin);
    if (from == text.npos)
        return {};
    text.remove_prefix(from + begin.size());
    // When `end` is missing, find() gives npos and everything after `begin` is returned.
    return text.substr(0, text.find(end));
}

std::string Decode(std::string text)
{
    // "&amp;" has to be last: "&amp;lt;" then becomes "&lt;" and stays so, instead of turning into
    // "<".
    constexpr std::pair<std::string_view, std::string_view> Signs[] = {
        {"&lt;", "<"}, {"&gt;", ">"}, {"&quot;", "\""}, {"&nbsp;", " "}, {"&amp;", "&"}};
    for (const auto& [code, sign] : Signs)
        for (size_t at = 0; (at = text.find(code, at)) != text.npos; at += sign.size())
            text.replace(at, code.size(), sign);
    return text;
}

// Each tag that begins a paragraph or a line ends the one before; empty ones are left out.
std::string ReadLines(std::string_view html)
{
    constexpr std::string_view Breaks[] = {"p", "br", "li", "tr", "h1", "h2", "h3", "div"};
    std::string text, line;
    const auto endLine = [&text, &line]
    {
        const size_t last = line.find_last_not_of(' ');
        if (last != line.npos)
            text.append(text.empty() ? "" : "\n").append(line, 0, last + 1);
        line.clear();
    };
    for (size_t at = 0; at < html.size(); ++at)
    {
        const bool isBlank = html[at] == ' ' || html[at] == '\n' || html[at] == '\r' || html[at] == '\t';
        if (html[at] == '<')
        {
            const size_t end = std::min(html.find('>', at), html.size());
            const std::string_view tag = html.substr(at + 1, end - at - 1);
            // A closing tag such as "/p" is cut at its slash to an empty name, which matches no
            // entry, so it ends no line.
            if (std::ranges::find(Breaks, tag.substr(0, tag.find_first_of(" /"))) != std::end(Breaks))
                endLine();
            // A tag without ">" swallows the rest of the text.
            at = end;
        }
        else if (!isBlank)
            line += html[at];
        else if (!line.empty() && line.back() != ' ')
            line += ' ';
    }
    endLine();
    // Decoding waits until the tags are gone; a decoded "<" would be read as the start of one.
    return Decode(std::move(text));
}

} // namespace

PageText ReadPage(std::string_view html, std::string_view language)
{
    const std::string mark = "<section lang=\"" + std::string(language) + "\">";
    const std::string_view section = Between(html, mark, "</section>");
    const std::string_view body = section.empty() ? Between(html, "</title>", "</body>") : section;
    const std::string_view heading = Between(body, "<h1>", "</h1>");
    std::string text = ReadLines(body);
    const std::string title = ReadLines(heading);
    // The heading is also the first line of the body and would show twice. One more character goes
    // for the line break: "News\nText" loses five and leaves "Text".
    if (!title.empty() && text.starts_with(title))
        text.erase(0, title.size() + 1);
    return {title, text};
}

} // namespace App
