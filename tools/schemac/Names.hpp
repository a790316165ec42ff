// What the words of a schema file can be.
#pragma once
#include <algorithm>
#include <charconv>
#include <cstdint>
#include <string>
#include <string_view>

template <class T>
bool IsNumberOf(std::string_view word)
{
    T value;
    const auto [end, error] = std::from_chars(word.data(), word.data() + word.size(), value);
    const bool isNumber = error == std::errc() && end == word.data() + word.size();
    if constexpr (std::is_integral_v<T>)
        return isNumber && std::to_string(value) == word; // to C++, 010 is 8
    return isNumber;
}

inline bool IsWhole(std::string_view type)
{
    return type == "int32" || type == "int64" || type == "uint32" || type == "uint64";
}
inline bool IsNumber(std::string_view type) { return IsWhole(type) || type == "float32" || type == "float64"; }
inline bool IsPlain(std::string_view type)
{
    return IsNumber(type) || type == "bool" || type == "text" || type == "bytes" || type == "time" || type == "span";
}

inline bool IsWholeNumber(std::string_view word, std::string_view type)
{
    return type == "int32" ? IsNumberOf<int32_t>(word)
        : type == "int64"  ? IsNumberOf<int64_t>(word)
        : type == "uint32" ? IsNumberOf<uint32_t>(word)
                           : IsNumberOf<uint64_t>(word);
}

inline bool IsName(std::string_view word)
{
    return !word.empty() && std::isalpha(uint8_t(word[0]))
        && std::all_of(word.begin(), word.end(), [](char c) { return std::isalnum(uint8_t(c)) || c == '_'; });
}

inline bool IsTypeName(std::string_view word) // CharaData.CharaStatus
{
    const size_t dot = word.find('.');
    return IsName(word.substr(0, dot)) && std::isupper(uint8_t(word[0]))
        && (dot == word.npos || IsTypeName(word.substr(dot + 1)));
}
