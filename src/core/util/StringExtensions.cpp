/*
 * Helpers that rewrite paths, split and test texts, group digits and convert between naming
 * styles. They keep no state and return new strings. Changes of case touch ASCII letters only,
 * byte by byte, so other bytes pass through as they are; where single characters beyond ASCII
 * matter, the text is looked at in UTF-16.
 */
#include "core/util/StringExtensions.hpp"

#include "base/Format.hpp"
#include "core/util/CombiningMarks.hpp"

#include <algorithm>

namespace App::StringExtensions
{

namespace
{

// Names of types and tables; no locale has a say in them.
char ToUpper(char c) { return c >= 'a' && c <= 'z' ? char(c - 'a' + 'A') : c; }
char ToLower(char c) { return c >= 'A' && c <= 'Z' ? char(c - 'A' + 'a') : c; }

} // namespace

std::string GetPathWithoutExtension(std::string_view path)
{
    // A dot counts only behind the last separator, so "a.b/c" is returned whole.
    const size_t dot = path.rfind('.'), separator = path.find_last_of("/\\");
    const bool hasExtension = dot != path.npos && (separator == path.npos || dot > separator);
    return std::string(hasExtension ? path.substr(0, dot) : path);
}

std::string GetPathSlash(std::string_view path)
{
    std::string result(path);
    std::replace(result.begin(), result.end(), '\\', '/');
    return result;
}

std::string ReplaceAll(std::string text, std::string_view word, std::string_view replacement)
{
    // An empty word is found at every place, so the loop below would never end.
    if (word.empty())
        return text;
    // Goes on behind the replacement, which may therefore contain the word: "a" can become "aa".
    for (size_t at = text.find(word); at != std::string::npos; at = text.find(word, at + replacement.size()))
        text.replace(at, word.size(), replacement);
    return text;
}

std::vector<std::string> SplitLines(std::string_view text)
{
    std::vector<std::string> lines;
    // The last line is the one without a "\n" behind it, so "a\n" gives "a" and an empty line, and
    // an empty text gives one empty line. A "\r" at the very end of the text stays.
    for (size_t begin = 0, end = 0; end != text.npos; begin = end + 1)
    {
        end = text.find('\n', begin);
        const std::string_view line = text.substr(begin, end - begin);
        lines.emplace_back(end != text.npos && line.ends_with('\r') ? line.substr(0, line.size() - 1) : line);
    }
    return lines;
}

bool IsBlank(std::string_view text)
{
    // The no-break and the ideographic space are single units in UTF-16. An empty text is blank,
    // but one with a line break isn't.
    return ToUtf16(text).find_first_not_of(u" \t\u00a0\u3000") == std::u16string::npos;
}

std::string ToLower(std::string_view text)
{
    std::string result(text);
    // The lambda picks the overload for one character; the bare name would be ambiguous.
    std::transform(result.begin(), result.end(), result.begin(), [](char c) { return ToLower(c); });
    return result;
}

std::string WithComma(int64_t number)
{
    std::string digits = std::to_string(number);
    const int first = number < 0 ? 1 : 0;
    // Works from the right, so that places not yet reached don't shift. For "-123456", i = 4 gives
    // "-123,456" and i = 1 stops before a comma could follow the sign.
    for (int i = int(digits.size()) - 3; i > first; i -= 3)
        digits.insert(size_t(i), ",");
    return digits;
}

std::string SnakeToUpperCamel(std::string_view name)
{
    std::string result;
    bool isWordStart = true;
    for (const char c : name)
    {
        // Underscores are dropped and only mark the next character as a word's start, so "a__b"
        // becomes "AB".
        if (c != '_')
            result += isWordStart ? ToUpper(c) : c;
        isWordStart = c == '_';
    }
    return result;
}

std::string SnakeToLowerCamel(std::string_view name)
{
    std::string result = SnakeToUpperCamel(name);
    if (!result.empty())
        result[0] = ToLower(result[0]);
    return result;
}

std::string UpperCamelToSnake(std::string_view name)
{
    std::string result;
    for (const char c : name)
    {
        // Only a capital differs from its lower case here. The first one gets no underscore, and
        // digits begin no word: "Item2" becomes "item2".
        if (ToLower(c) != c && !result.empty())
            result += '_';
        result += ToLower(c);
    }
    return result;
}

bool CanInputUI(char16_t character)
{
    // Characters beyond the first plane arrive as two units from this range, and each half is
    // refused on its own.
    const bool isSurrogate = character >= 0xd800 && character <= 0xdfff;
    return !isSurrogate && !IsCombiningMark(character);
}

} // namespace App::StringExtensions
