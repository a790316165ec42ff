#include "engine/FieldValue.hpp"

#include "engine/Palette.hpp"
#include "engine/TextLanguage.hpp"

#include <algorithm>

namespace Engine
{

using Shared::Json;

namespace
{

// "OutQuad", or a list of keys: [time, value], or [time, value, slope before, slope after].
Curve ReadCurve(const Json& value)
{
    if (value.Is() == Json::Kind::Text)
    {
        const auto ease = Shared::Parse<Ease>(value.Text());
        if (!ease)
            value.Fail("no ease is called " + value.Text());
        return *ease;
    }
    std::vector<Curve::Key> keys;
    bool hasSlopes = false;
    for (const Json& item : value.Expect(Json::Kind::List).Items())
    {
        auto numbers = ReadFloats(item, 2, 4);
        hasSlopes |= numbers.size() > 2;
        numbers.resize(4, numbers.size() > 2 ? numbers.back() : 0);
        if (!keys.empty() && numbers[0] <= keys.back().Time)
            item.Fail("the keys of a curve stand in the order of their times");
        keys.push_back({numbers[0], numbers[1], numbers[2], numbers[3]});
    }
    if (keys.empty())
        value.Fail("a curve needs a key");
    return hasSlopes ? Curve(std::move(keys)) : Curve::Through(std::move(keys));
}

// A text, or one for each language: {"en": "Tap", "ja": "タップ"}.
std::string ReadText(const Json& value)
{
    if (value.Is() != Json::Kind::Object)
        return value.Text();
    for (const std::string language : {"en", "ja"})
        if (!value.Find(language))
            value.Fail("no text in " + language);
    return value.Find(TextLanguage)->Text();
}

void ReadEnumeration(const FieldType& type, void* field, const Json& value)
{
    if (value.Is() == Json::Kind::Number)
        return type.SetNumber(field, value.Number());
    if (const auto number = Shared::ValueOf(type.Members(), value.Text()))
        return type.SetNumber(field, double(*number));
    std::string names;
    for (const auto& member : type.Members().first(std::min<size_t>(type.Members().size(), 20)))
        names.append(names.empty() ? "" : ", ").append(member.Name);
    value.Fail(value.Text() + " is none of " + names);
}

} // namespace

std::vector<float> ReadFloats(const Json& value, size_t least, size_t most)
{
    const auto& items = value.Expect(Json::Kind::List).Items();
    if (items.size() < least || items.size() > most)
        value.Fail(std::to_string(least) + (least == most ? "" : " to " + std::to_string(most))
            + " numbers were expected, not " + std::to_string(items.size()));
    std::vector<float> numbers;
    for (const Json& item : items)
        numbers.push_back(float(item.Number()));
    return numbers;
}

bool ReadValue(const FieldType& type, void* field, const Json& value)
{
    switch (type.Holds)
    {
    case FieldType::Kind::Flag: type.SetNumber(field, value.Flag()); return true;
    case FieldType::Kind::Number: type.SetNumber(field, value.Number()); return true;
    case FieldType::Kind::Text: type.SetText(field, ReadText(value)); return true;
    case FieldType::Kind::Enumeration: ReadEnumeration(type, field, value); return true;
    case FieldType::Kind::Curve: *static_cast<Curve*>(field) = ReadCurve(value); return true;
    case FieldType::Kind::Vector:
    {
        const size_t count = size_t(type.Count);
        const auto numbers = ReadFloats(value, std::min<size_t>(count, 2), count); // a flat place has no depth
        std::copy(numbers.begin(), numbers.end(), static_cast<float*>(field));
        return true;
    }
    case FieldType::Kind::Colour:
    {
        const auto colour = ParseColour(value.Text());
        if (!colour)
            value.Fail(value.Text() + " is no colour");
        *static_cast<Colour*>(field) = *colour;
        return true;
    }
    default: return false;
    }
}

} // namespace Engine
