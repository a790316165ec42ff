#pragma once
#include <string>
#include <string_view>
#include <vector>

namespace App
{

struct PagePart
{
    enum class Kind
    {
        Title, // of the whole page
        Heading,
        Paragraph,
        Link
    };
    Kind What = Kind::Paragraph;
    std::string Text;
    std::string Address; // of a link, as the page has it

    bool operator==(const PagePart&) const = default;
};

// What one of the game's own pages says in that language, from top to bottom. A page without sections is taken whole,
// and a link inside a paragraph stands behind it.
std::vector<PagePart> ReadPage(std::string_view html, std::string_view language);

} // namespace App
