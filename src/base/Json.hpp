#pragma once
#include <memory>
#include <string>
#include <string_view>
#include <vector>

namespace Shared
{

// A value of a file that people write by hand. It keeps the order of the members and knows the line where it stands,
// so that a fault can name it. Comments (// and /* */) and a comma after the last value are allowed.
class Json
{
public:
    enum class Kind
    {
        Null,
        Flag,
        Number,
        Text,
        List,
        Object
    };

    Json() = default;
    Json(const Json& place, std::string key, std::string text); // a text that stands where another value does
    // Throws a std::runtime_error that names file and line.
    static Json Parse(std::string_view text, std::string file);

    Kind Is() const { return _kind; }
    bool IsNull() const { return _kind == Kind::Null; }
    const std::string& Key() const { return _key; } // of a member

    // The values of a list, the members of an object.
    const std::vector<Json>& Items() const { return _items; }
    std::vector<Json>& Items() { return _items; }
    const Json* Find(std::string_view key) const; // null when there is no such member
    Json* Find(std::string_view key);

    // Throw when the value is of another kind.
    bool Flag() const;
    double Number() const;
    const std::string& Text() const;
    const Json& Expect(Kind kind) const; // itself

    std::string Write() const; // on one line, without comments

    std::string Where() const; // "scenes/Title.json:12"
    [[noreturn]] void Fail(std::string_view what) const; // throws "scenes/Title.json:12: what"

private:
    friend class JsonParser;
    void AppendTo(std::string& text) const;

    Kind _kind = Kind::Null;
    int _line = 0;
    double _number = 0;
    std::string _key, _text;
    std::vector<Json> _items;
    std::shared_ptr<const std::string> _file;
};

void AppendQuoted(std::string& to, std::string_view text); // as a text of a JSON file

} // namespace Shared
