#pragma once
#include <initializer_list>
#include <string>
#include <string_view>
#include <type_traits>

namespace Shared
{

// What stands in a text's place: a number or a text.
class FormatArgument
{
public:
    template <class T>
        requires std::is_integral_v<T>
    FormatArgument(T value) : _kind(Kind::Whole),
                              _whole(int64_t(value))
    {
    }
    FormatArgument(float value) : _kind(Kind::Single), _real(double(value)) {}
    FormatArgument(double value) : _kind(Kind::Double), _real(value) {}
    FormatArgument(std::string_view text) : _kind(Kind::Text), _text(text) {}
    FormatArgument(const std::string& text) : FormatArgument(std::string_view(text)) {}
    FormatArgument(const char* text) : FormatArgument(std::string_view(text)) {}

    // False for a form that this kind doesn't have.
    bool AppendTo(std::string& text, std::string_view form) const;

private:
    enum class Kind
    {
        Whole,
        Single,
        Double,
        Text
    };
    Kind _kind;
    int64_t _whole = 0;
    double _real = 0;
    std::string_view _text;
};

// Format("{0}: {1:#,0}", {name, count}); forms: #,0  #,##0  N0  N2  D3  F2  and none. "{{" and "}}" are braces. A
// missing argument, a stray brace or an unknown form gives the empty text, never an error: texts come from design data.
std::string Format(std::string_view format, std::initializer_list<FormatArgument> arguments);

size_t CountUtf16(std::string_view utf8); // units, by which the length of players' texts is measured
std::u16string ToUtf16(std::string_view utf8);
std::string ToUtf8(std::u16string_view utf16);

} // namespace Shared
