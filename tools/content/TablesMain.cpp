/*
 * Hands the command line to Content::Pack and turns its verdict into the exit code: 0 when it says
 * yes, 1 when not, 2 for a wrong call.
 */
#include "tools/content/Pack.hpp"

#include <iostream>
#include <string>
#include <string_view>

int main(int count, char** arguments)
{
    if (count < 2 || count > 3 || std::string_view(arguments[1]).starts_with("--"))
    {
        std::cerr
            << "hovra-tables OUTPUT [LANGUAGE]   makes the design tables and stories; only checks when OUTPUT is -\n";
        return 2;
    }
    const std::string output = arguments[1];
    const bool isMade =
        Content::Pack({.Output = output == "-" ? "" : output, .Language = count > 2 ? arguments[2] : "en"}, std::cout);
    return isMade ? 0 : 1;
}
