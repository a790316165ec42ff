#pragma once
#include "ui/text/TextTagReplace.hpp"

#include <string>
#include <string_view>
#include <vector>

namespace App
{

// Prepares a story's message, the hero's name and long dashes included, and reveals it letter by letter without ever
// cutting a tag in half.
class FontTagResolver
{
public:
    void SetHeroName(const std::string& name); // an empty one changes nothing
    void SetMonologueColorString(std::string color) { _monologueColorString = std::move(color); }

    std::string ReplaceHeroName(std::string_view message) const; // two or more "※" stand for it
    std::string ReplaceMaterialTag(std::string message) { return _textTagReplace.Replace(std::move(message)); }
    static std::string ReplaceDashSpace(std::string message, float dashSpace); // between two "―", in sizes

    void SetMessage(std::string_view message, bool isMonologue, float dashSpace = -0.12f);
    const std::string& Message() const { return _message; }
    std::vector<std::string> ReadMessage() const; // each step shows one letter more

private:
    TextTagReplace _textTagReplace;
    std::string _message, _heroName;
    std::string _monologueColorString = "#00FFFFFF";
};

} // namespace App
