#pragma once
#include <string>
#include <string_view>

namespace App
{

// What a web page says, without its looks: for players without a browser.
struct PageText
{
    std::string Heading, Body;
};

// Of a page with a section for each language, <section lang="en">, only that one; of any other page everything.
PageText ReadPage(std::string_view html, std::string_view language);

} // namespace App
