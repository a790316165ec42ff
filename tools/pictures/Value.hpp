#pragma once
#include <set>
#include <string>
#include <string_view>
#include <vector>

namespace Shared
{
class Json;
}

namespace Pictures
{

// A value of shapes.json or of the list of pictures. What was left out reads as an empty value, so that callers name
// their defaults where they read.
class Value
{
public:
    Value() = default;
    Value(int number) : Value(double(number)) {}
    Value(double number) : _kind(Kind::Number), _number(number) {}
    Value(const char* text) : Value(std::string_view(text)) {}
    Value(std::string_view text) : _kind(Kind::Text), _text(text) {}
    Value(const Shared::Json& json);
    static Value ReadFile(const std::string& path); // throws when it can't be read

    bool Exists() const { return _kind != Kind::None; }
    bool IsText() const { return _kind == Kind::Text; }
    bool IsList() const { return _kind == Kind::List; }
    bool IsObject() const { return _kind == Kind::Object; }

    float Number(float otherwise = 0) const { return _kind == Kind::Number ? float(_number) : otherwise; }
    int Whole(int otherwise = 0) const { return _kind == Kind::Number ? int(_number) : otherwise; }
    std::string_view Text(std::string_view otherwise = {}) const { return IsText() ? _text : otherwise; }

    const std::string& Name() const { return _name; } // its own name within its object
    const std::vector<Value>& Items() const; // of a list or an object
    const Value& operator[](std::string_view name) const;
    const Value& operator[](size_t index) const;
    const Value& Need(std::string_view name) const; // throws when there is none

    Value& Set(std::string_view name, Value value); // makes it an object
    Value& Append(Value value); // makes it a list

    std::string ToJson() const; // for texts without quotes and the like

private:
    friend class Reading;
    enum class Kind
    {
        None,
        Number,
        Text,
        List,
        Object
    };

    Kind _kind = Kind::None;
    double _number = 0;
    std::string _name, _text;
    std::vector<Value> _items;
};

// Notes which parts of the shapes this thread looks at while it lives: "places/quay", or "people" where all of them
// were gone through. A picture whose parts are the same comes out the same.
class Reading
{
public:
    explicit Reading(const Value& shapes) : _shapes(shapes) { Current = this; }
    ~Reading() { Current = nullptr; }
    Reading(const Reading&) = delete;

    const std::set<std::string>& Parts() const { return _parts; }
    static std::string Write(const Value& shapes, std::string_view parts); // their contents; a tab between two parts

private:
    friend class Value;
    static void Note(const Value& value, std::string_view member);

    static thread_local Reading* Current;
    const Value& _shapes;
    std::set<std::string> _parts;
};

} // namespace Pictures
