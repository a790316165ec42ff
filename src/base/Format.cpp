/*
 * Fills numbered placeholders such as "{0:N1}" with texts and numbers, and converts between UTF-8
 * and UTF-16. Format scans the pattern and hands each placeholder's form to the argument's
 * AppendTo, which rounds, pads or groups the digits as text. A malformed pattern, an index out of
 * range or an unknown form for a number makes the whole result empty. The conversions to UTF-16
 * don't fail: broken bytes become U+FFFD.
 */
#include "base/Format.hpp"

#include <array>
#include <charconv>
#include <cmath>
#include <cstdint>

namespace Shared
{

namespace
{

std::string WithCommas(std::string digits) // "-1234567.5" -> "-1,234,567.5"
{
    // The minus sign is left out of the count, so "-123456" becomes "-123,456" and not
    // "-,123,456".
    const size_t start = digits.starts_with('-') ? 1 : 0;
    size_t at = std::min(digits.find('.'), digits.size());
    // Works leftwards from the decimal point, so that an insertion doesn't shift the places still
    // to come. In "1234567.5" the commas go in at 4 and then at 1.
    while (at > start + 3)
        digits.insert(at -= 3, ",");
    return digits;
}

// Rounds half away from zero, as the digits stand.
std::string Fixed(double value, int decimals)
{
    std::array<char, 400> text;
    // Without a precision this gives the shortest digits that read back as the same value. So
    // 2.675 is rounded as written, to 2.68, though the stored number lies slightly below it.
    const auto end = std::to_chars(text.data(), text.data() + text.size(), value, std::chars_format::fixed).ptr;
    std::string digits(text.data(), end);
    size_t point = std::min(digits.find('.'), digits.size());
    if (point == digits.size())
        digits += '.';
    // Enough zeros that the digit at the cut exists, even when the value has fewer decimals than
    // asked for.
    digits.append(size_t(decimals) + 1, '0');
    const size_t cut = point + 1 + size_t(decimals);
    const bool isUp = digits[cut] >= '5';
    digits.resize(cut);
    // Carries the rounding to the left, past the point and through nines: 9.99 with one decimal is
    // cut to "9.9" and becomes "10.0". A carry that reaches the minus sign puts the new 1 behind
    // it.
    for (size_t i = cut; isUp && i-- > 0;)
    {
        if (digits[i] == '.')
            continue;
        if (digits[i] == '-' || digits[i] != '9')
        {
            if (digits[i] == '-')
                digits.insert(1, "1");
            else
                ++digits[i];
            break;
        }
        digits[i] = '0';
        if (i == 0)
            digits.insert(0, "1");
    }
    if (digits.ends_with('.'))
        digits.pop_back();
    // A small negative value may round to nothing: -0.04 with one decimal gives "0.0", not "-0.0".
    if (digits.starts_with('-') && digits.find_first_not_of("-0.") == digits.npos)
        digits.erase(0, 1);
    return digits;
}

std::string Shortest(double value)
{
    std::array<char, 64> text;
    return {text.data(), std::to_chars(text.data(), text.data() + text.size(), value).ptr};
}

// The digits that a float surely has: 7.5, not 7.5000005.
std::string Shortest(float value)
{
    std::array<char, 64> text;
    return {
        text.data(), std::to_chars(text.data(), text.data() + text.size(), value, std::chars_format::general, 7).ptr};
}

} // namespace

bool FormatArgument::AppendTo(std::string& text, std::string_view form) const
{
    if (form.empty() || _kind == Kind::Text) // a text has no forms: it stands as it is
    {
        text += _kind == Kind::Text ? std::string(_text)
            : _kind == Kind::Whole  ? std::to_string(_whole)
            : _kind == Kind::Single ? Shortest(float(_real))
                                    : Shortest(_real);
        return true;
    }
    // Infinity and NaN have no digits to round or group, so only the empty form shows them.
    if (_kind != Kind::Whole && !std::isfinite(_real))
        return false;
    const bool isGrouped = form == "#,0" || form == "#,##0" || form[0] == 'N';
    int digits = 0;
    if (form != "#,0" && form != "#,##0" && form != "0")
    {
        const char kind = form[0];
        const auto [end, error] = std::from_chars(form.data() + 1, form.data() + form.size(), digits);
        // Tested before the error, because a letter on its own has no number to parse. D then
        // means at least one digit, F and N two decimals.
        if (form.size() == 1)
            digits = kind == 'D' ? 1 : 2;
        else if (error != std::errc() || end != form.data() + form.size() || digits < 0 || digits > 99)
            return false;
        if (kind == 'D')
        {
            if (_kind != Kind::Whole)
                return false;
            std::string number = std::to_string(_whole);
            const size_t sign = _whole < 0 ? 1 : 0;
            // The zeros go between sign and digits: -7 as D3 gives "-007".
            if (number.size() - sign < size_t(digits))
                number.insert(sign, size_t(digits) - (number.size() - sign), '0');
            text += number;
            return true;
        }
        if (kind != 'F' && kind != 'N')
            return false;
    }
    // A whole number isn't sent through Fixed, since a double can't hold every 64-bit integer
    // exactly. Its decimals are simply zeros.
    std::string number = _kind == Kind::Whole ? std::to_string(_whole) : Fixed(_real, digits);
    if (_kind == Kind::Whole && digits)
        number += "." + std::string(size_t(digits), '0');
    text += isGrouped ? WithCommas(std::move(number)) : number;
    return true;
}

std::string Format(std::string_view format, std::initializer_list<FormatArgument> arguments)
{
    std::string text;
    for (size_t i = 0; i < format.size(); ++i)
    {
        const char c = format[i];
        if (c != '{' && c != '}')
        {
            text += c;
            continue;
        }
        // A doubled brace stands for a single one, and has to be recognised before a brace is
        // taken as the start of a placeholder.
        if (i + 1 < format.size() && format[i + 1] == c)
        {
            text += c;
            ++i;
            continue;
        }
        const size_t end = format.find('}', i);
        if (c == '}' || end == format.npos)
            return "";
        const std::string_view inside = format.substr(i + 1, end - i - 1);
        const size_t colon = std::min(inside.find(':'), inside.size());
        size_t index = 0;
        // The index must fill everything up to the colon, so "{}" and "{0 }" fail. Without a colon
        // the form is empty.
        const auto [last, error] = std::from_chars(inside.data(), inside.data() + colon, index);
        if (error != std::errc() || last != inside.data() + colon || index >= arguments.size()
            || !arguments.begin()[index].AppendTo(text, inside.substr(std::min(colon + 1, inside.size()))))
            return "";
        i = end;
    }
    return text;
}

std::u16string ToUtf16(std::string_view utf8)
{
    std::u16string text;
    for (size_t i = 0; i < utf8.size();)
    {
        const auto first = uint8_t(utf8[i++]);
        // The number of bytes that should follow the first one, or -1 for a byte that can't begin
        // a character.
        int more = first < 0x80 ? 0 : first < 0xc0 ? -1 : first < 0xe0 ? 1 : first < 0xf0 ? 2 : first < 0xf8 ? 3 : -1;
        // Keeps the lead byte's payload: 5 bits when one byte follows, 4 for two, 3 for three.
        uint32_t code = more <= 0 ? first : first & (0x3fu >> more);
        for (; more > 0 && i < utf8.size() && (uint8_t(utf8[i]) & 0xc0) == 0x80; --more)
            code = code << 6 | (uint8_t(utf8[i++]) & 0x3fu);
        // A sequence cut short becomes one U+FFFD. The byte that broke it hasn't been consumed and
        // starts the next character.
        if (more != 0 || code > 0x10ffff)
            code = 0xfffd;
        if (code >= 0x10000)
        {
            // 0xd7c0 is 0xd800 less the 0x10000 that surrogates leave out, shifted by 10 bits.
            // U+1F600 gives D83D and DE00.
            text += char16_t(0xd7c0 + (code >> 10));
            text += char16_t(0xdc00 + (code & 0x3ff));
        }
        else
            text += char16_t(code);
    }
    return text;
}

std::string ToUtf8(std::u16string_view utf16)
{
    std::string text;
    for (size_t i = 0; i < utf16.size(); ++i)
    {
        uint32_t code = utf16[i];
        // Joins a high surrogate with the low one after it, and steps over the latter: D83D and
        // DE00 give U+1F600 again.
        if (code >= 0xd800 && code < 0xdc00 && i + 1 < utf16.size() && (utf16[i + 1] & 0xfc00) == 0xdc00)
            code = ((code - 0xd7c0) << 10) + (utf16[++i] & 0x3ffu);
        if (code < 0x80)
            text += char(code);
        else if (code < 0x800)
            (text += char(0xc0 | code >> 6)) += char(0x80 | (code & 0x3f));
        else if (code < 0x10000)
            ((text += char(0xe0 | code >> 12)) += char(0x80 | (code >> 6 & 0x3f))) += char(0x80 | (code & 0x3f));
        else
            (((text += char(0xf0 | code >> 18)) += char(0x80 | (code >> 12 & 0x3f))) +=
                char(0x80 | (code >> 6 & 0x3f))) += char(0x80 | (code & 0x3f));
    }
    return text;
}

// Characters above U+FFFF count as two.
size_t CountUtf16(std::string_view utf8) { return ToUtf16(utf8).size(); }

} // namespace Shared
