/*
 * Keeps the links as one text in Preferences and asks the phone's plugin to look for new ones.
 * Only GetUrlSchemes() and SetUrlSchemes() know how that text is built; removing and finding go
 * through them.
 */
#include "platform/phone/CustomScheme.hpp"

#include "engine/Platform.hpp"
#include "platform/phone/Phone.hpp"

#include <algorithm>
#include <sstream>

namespace App::CustomScheme
{

namespace
{

PhoneObject Plugin() { return PhoneObject::Class(AndroidClassName).Call<PhoneObject>("getInstance"); }

} // namespace

bool Analyze() { return Plugin().Call<bool>("analyzeCustomScheme"); }
bool IsReady() { return Plugin().Call<bool>("isReady"); }

std::vector<std::string> GetUrlSchemes()
{
    std::vector<std::string> urls;
    std::istringstream list(Preferences::GetText(PrefsKey));
    for (std::string url; std::getline(list, url, SchemeDelimiter);)
        if (!url.empty())
            urls.push_back(url);
    return urls;
}

void SetUrlSchemes(const std::vector<std::string>& urlStrings)
{
    std::string list;
    for (const std::string& url : urlStrings)
        list += (list.empty() ? "" : std::string(1, SchemeDelimiter)) + url;
    Preferences::SetText(PrefsKey, list);
}

// Takes the whole link, not just its scheme, and removes every equal copy; without a match nothing
// is written.
void RemoveUrlScheme(const std::string& urlScheme)
{
    std::vector<std::string> urls = GetUrlSchemes();
    if (std::erase(urls, urlScheme))
        SetUrlSchemes(urls);
}

std::string FindUrlScheme(const std::string& customScheme)
{
    for (const std::string& url : GetUrlSchemes())
        if (const size_t end = url.find("://"); end != url.npos && url.substr(0, end) == customScheme)
            return url;
    return {};
}

} // namespace App::CustomScheme
