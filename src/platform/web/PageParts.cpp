/*
 * Reads simple HTML into a flat list of titles, headings, paragraphs and links. ReadPage picks the
 * section to read, and PageReader goes through it once, gathering letters into a current line
 * until a breaking tag or the end closes it. Links are collected beside the line and follow it as
 * parts of their own. Tags without a rule here are dropped, while the text around them stays.
 */
#include "platform/web/PageParts.hpp"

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
    // Without the end mark, find gives npos and the text runs to its end.
    return text.substr(0, text.find(end));
}

std::string Decode(std::string text)
{
    // "&amp;" has to come last: "&amp;lt;" then becomes "&lt;" as the page means it, and not "<".
    constexpr std::pair<std::string_view, std::string_view> Signs[] = {
        {"&lt;", "<"}, {"&gt;", ">"}, {"&quot;", "\""}, {"&nbsp;", " "}, {"&amp;", "&"}};
    for (const auto& [code, sign] : Signs)
        for (size_t at = 0; (at = text.find(code, at)) != text.npos; at += sign.size())
            text.replace(at, code.size(), sign);
    return text;
}

class PageReader
{
public:
    std::vector<PagePart> Read(std::string_view html)
    {
        for (size_t at = 0; at < html.size(); ++at)
            if (html[at] == '<')
            {
                // A tag that is never closed swallows the rest of the text.
                const size_t end = std::min(html.find('>', at), html.size());
                TakeTag(html.substr(at + 1, end - at - 1));
                at = end;
            }
            else
                TakeLetter(html[at]);
        EndPart();
        return std::move(_parts);
    }

private:
    void TakeTag(std::string_view tag)
    {
        constexpr std::string_view Breaks[] = {"p", "br", "li", "tr", "h1", "h2", "h3", "div", "ul", "table"};
        const bool isEnd = tag.starts_with('/');
        tag.remove_prefix(isEnd);
        // The slash also ends a name, so "br/" is read as "br".
        const std::string_view name = tag.substr(0, tag.find_first_of(" /\n"));
        if (name == "a")
        {
            // An opening tag ends the link before it as well, so links don't nest.
            _isInLink = false;
            if (!isEnd)
                BeginLink(tag);
        }
        else if (name == "td" && !isEnd)
            _line += _line.empty() ? "" : "  ";
        else if (std::ranges::find(Breaks, name) != std::end(Breaks))
        {
            // The old line must be closed first, since it still belongs to the old kind.
            EndPart();
            _kind = isEnd || !name.starts_with('h') ? PagePart::Kind::Paragraph
                : name == "h1"                      ? PagePart::Kind::Title
                                                    : PagePart::Kind::Heading;
            // The bullet doesn't count as text of its own: an item holding nothing but a link
            // becomes just that link.
            if (name == "li" && !isEnd)
                _line = "• ";
        }
    }
    void TakeLetter(char letter)
    {
        const bool isBlank = letter == ' ' || letter == '\n' || letter == '\r' || letter == '\t';
        const auto append = [&](std::string& text)
        {
            // A run of blanks shrinks to one space, and blanks at the start are dropped.
            if (!isBlank)
                text += letter;
            else if (!text.empty() && text.back() != ' ')
                text += ' ';
        };
        append(_line);
        if (_isInLink)
            append(_links.back().Text);
        else
            _isMoreThanLinks |= !isBlank;
    }
    void BeginLink(std::string_view tag)
    {
        // Only an href in double quotes is found; otherwise the address is empty.
        _links.push_back({PagePart::Kind::Link, {}, Decode(std::string(Between(tag, "href=\"", "\"")))});
        _isInLink = true;
    }
    void EndPart()
    {
        // A line made only of links isn't added itself. "See <a href="x">rules</a>" gives the
        // paragraph "See rules" and then the link "rules" to x.
        if (std::exchange(_isMoreThanLinks, false))
            Add({_kind, _line, {}});
        for (PagePart& link : std::exchange(_links, {}))
            Add(std::move(link));
        _line.clear();
        _isInLink = false;
    }
    void Add(PagePart part)
    {
        // For a text of spaces alone, npos + 1 is 0 and everything is erased, so the part is
        // dropped below. Trimming comes before decoding, so a closing "&nbsp;" survives as a
        // space.
        part.Text.erase(part.Text.find_last_not_of(' ') + 1);
        part.Text = Decode(std::move(part.Text));
        if (!part.Text.empty())
            _parts.push_back(std::move(part));
    }

    std::vector<PagePart> _parts;
    PagePart::Kind _kind = PagePart::Kind::Paragraph;
    std::string _line;
    std::vector<PagePart> _links; // of this line
    bool _isInLink = false, _isMoreThanLinks = false;
};

} // namespace

std::vector<PagePart> ReadPage(std::string_view html, std::string_view language)
{
    const std::string mark = "<section lang=\"" + std::string(language) + "\">";
    const std::string_view section = Between(html, mark, "</section>");
    // A missing or empty section for the language falls back to everything between the title and
    // the end of the body.
    return PageReader().Read(section.empty() ? Between(html, "</title>", "</body>") : section);
}

} // namespace App
