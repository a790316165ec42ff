/*
 * Builds a tree of values from JSON, looks members up by name or index, and writes the tree back
 * as text. Lookups, Items and ToJson first tell Reading::Note, which records what was touched if a
 * Reading lives on this thread and does nothing otherwise. Reading::Write turns such recorded
 * names, joined by tabs, into the contents they stand for.
 */
#include "pictures/Value.hpp"

#include "base/Json.hpp"
#include "base/SafeFile.hpp"

#include <algorithm>
#include <cmath>
#include <stdexcept>

namespace Pictures
{

Value::Value(const Shared::Json& json) : _name(json.Key())
{
    switch (json.Is())
    {
    case Shared::Json::Kind::Null: return;
    case Shared::Json::Kind::Flag:
        _kind = Kind::Number;
        _number = json.Flag();
        return;
    case Shared::Json::Kind::Number:
        _kind = Kind::Number;
        _number = json.Number();
        return;
    case Shared::Json::Kind::Text:
        _kind = Kind::Text;
        _text = json.Text();
        return;
    case Shared::Json::Kind::List: _kind = Kind::List; break;
    case Shared::Json::Kind::Object: _kind = Kind::Object; break;
    }
    for (const Shared::Json& item : json.Items())
        _items.emplace_back(item);
}

Value Value::ReadFile(const std::string& path)
{
    const std::optional<std::string> text = Shared::ReadWholeFile(path);
    if (!text)
        throw std::runtime_error("can't read " + path);
    return Shared::Json::Parse(*text, path);
}

const std::vector<Value>& Value::Items() const
{
    Reading::Note(*this, "");
    return _items;
}

const Value& Value::operator[](std::string_view name) const
{
    Reading::Note(*this, name);
    // Handed out by reference, so it has to outlive the call. A lookup on it finds nothing either,
    // so chains of lookups need no test in between.
    static const Value none;
    for (const Value& item : _items)
        if (item._name == name && _kind == Kind::Object)
            return item;
    return none;
}

const Value& Value::operator[](size_t index) const
{
    Reading::Note(*this, "");
    static const Value none;
    return index < _items.size() ? _items[index] : none;
}

const Value& Value::Need(std::string_view name) const
{
    const Value& item = (*this)[name];
    if (!item.Exists())
        throw std::runtime_error("there is no \"" + std::string(name) + "\" among the " + _name);
    return item;
}

Value& Value::Set(std::string_view name, Value value)
{
    _kind = Kind::Object;
    value._name = name;
    // An older member of that name goes first, so the name stands once and the new value comes
    // last.
    std::erase_if(_items, [&](const Value& item) { return item._name == name; });
    _items.push_back(std::move(value));
    return *this;
}

Value& Value::Append(Value value)
{
    _kind = Kind::List;
    value._name.clear();
    _items.push_back(std::move(value));
    return *this;
}

std::string Value::ToJson() const
{
    Reading::Note(*this, "");
    switch (_kind)
    {
    case Kind::None: return "null";
    case Kind::Number:
        return _number == std::floor(_number) ? std::to_string(int64_t(_number)) : std::to_string(_number);
    case Kind::Text: return '"' + _text + '"';
    case Kind::List:
    case Kind::Object: break;
    }
    std::string text;
    for (const Value& item : _items)
        text += (text.empty() ? "" : ", ") + (_kind == Kind::Object ? '"' + item._name + "\": " : "") + item.ToJson();
    return _kind == Kind::Object ? '{' + text + '}' : '[' + text + ']';
}

thread_local Reading* Reading::Current = nullptr;

void Reading::Note(const Value& value, std::string_view member)
{
    if (!Current)
        return;
    const std::vector<Value>& sections = Current->_shapes._items;
    // Going through all of the shapes counts as reading each section. Looking up a section by name
    // notes nothing yet: that happens when the section itself is read, known by its address among
    // the root's items. In shapes["places"]["quay"] the second lookup notes "places/quay"; values
    // further down note nothing.
    if (&value == &Current->_shapes && member.empty())
        for (const Value& section : sections)
            Current->_parts.insert(section.Name());
    else if (&value >= sections.data() && &value < sections.data() + sections.size())
        Current->_parts.insert(value.Name() + (member.empty() ? "" : "/") + std::string(member));
}

std::string Reading::Write(const Value& shapes, std::string_view parts)
{
    std::string text;
    while (!parts.empty())
    {
        // "places/quay" splits into the section "places" and the member "quay"; a part without a
        // slash is its own section and is written whole.
        const std::string_view part = parts.substr(0, parts.find('\t')), section = part.substr(0, part.find('/'));
        const Value& value = shapes[section];
        text += part;
        text += part == section ? value.ToJson() : value[part.substr(section.size() + 1)].ToJson();
        // The one more is the tab; the last part may have none, so the count is held to what is
        // left.
        parts.remove_prefix(std::min(parts.size(), part.size() + 1));
    }
    return text;
}

} // namespace Pictures
