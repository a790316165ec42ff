/*
 * Turns plain text into HTML byte by byte, so that it can stand between tags or inside a
 * double-quoted attribute and keeps its line breaks.
 */
#include "server/blog/EscapeHtml.hpp"

namespace Server
{

std::string EscapeHtml(std::string_view text)
{
    std::string escaped;
    for (const char letter : text)
        switch (letter)
        {
        case '<': escaped += "&lt;"; break;
        case '>': escaped += "&gt;"; break;
        case '&': escaped += "&amp;"; break;
        case '"': escaped += "&quot;"; break;
        case '\n': escaped += "<br>"; break;
        default: escaped += letter;
        }
    return escaped;
}

} // namespace Server
