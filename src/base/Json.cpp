/*
 * Reads hand-written JSON into a tree of Json values and writes such a tree back on one line.
 * Json::Parse makes a JsonParser that walks the text once from front to back: Value looks at the
 * next character and hands over to ReadItems, ReadWord or String, and ReadItems calls Value again
 * for what it holds. These methods share one position and one line number, so each starts where
 * the one before stopped. The values keep their line and the file's name, so that Expect and
 * Json::Fail can still name the place once the parser is gone.
 */
#include "base/Json.hpp"

#include <algorithm>
#include <charconv>
#include <cmath>
#include <cstdio>
#include <stdexcept>
#include <utility>

namespace Shared
{

namespace
{

// The outermost value is level 0, so level 128 is still read and level 129 is refused. Value and
// ReadItems call each other, and this bounds the stack that a deeply nested text can use.
constexpr int MostLevels = 128;

// Expect picks a name by int(kind), so the order must follow Json::Kind.
constexpr const char* KindNames[] = {"null", "true or false", "a number", "a text", "a list", "an object"};

// The first byte tells the length and holds the top bits, each tail byte holds six more: 0xE9
// becomes 0xC3 0xA9. The code must not exceed 0x10FFFF, which is also the most that CodePoint can
// return.
void AppendUtf8(std::string& text, uint32_t code)
{
    const auto tail = [&text, code](int shift) { text += char(0x80 | ((code >> shift) & 0x3F)); };
    if (code < 0x80)
        text += char(code);
    else if (code < 0x800)
        text += char(0xC0 | (code >> 6)), tail(0);
    else if (code < 0x10000)
        text += char(0xE0 | (code >> 12)), tail(6), tail(0);
    else
        text += char(0xF0 | (code >> 18)), tail(12), tail(6), tail(0);
}

} // namespace

void AppendQuoted(std::string& to, std::string_view text)
{
    to += '"';
    for (const char c : text)
        if (c == '"' || c == '\\')
            (to += '\\') += c;
        else if (c == '\n')
            to += "\\n";
        else if (uint8_t(c) < 0x20)
        {
            // Backslash, u, four digits and the closing zero take seven of these.
            char code[8];
            std::snprintf(code, sizeof code, "\\u%04x", unsigned(c));
            to += code;
        }
        else
            to += c;
    to += '"';
}

// Serves for one Read. _text is only a view, so the caller's text must live until Read returns;
// the values copy what they keep and share one file name.
class JsonParser
{
public:
    JsonParser(std::string_view text, std::string file)
        : _text(text),
          _file(std::make_shared<const std::string>(std::move(file)))
    {
    }

    Json Read()
    {
        Json value = Value(0);
        SkipBlanks();
        if (_at < _text.size())
            Fail("nothing more was expected here");
        return value;
    }

private:
    Json Value(int level)
    {
        if (level > MostLevels)
            Fail("too many levels");
        // Blanks go first, so that the line noted below is the one where the value starts.
        SkipBlanks();
        Json value;
        value._line = _line;
        value._file = _file;
        switch (Peek())
        {
        case '{':
        case '[': ReadItems(value, level); break;
        case '"':
            value._kind = Json::Kind::Text;
            value._text = String();
            break;
        // The end of the text comes here too: ReadWord then finds an empty word and fails.
        default: ReadWord(value);
        }
        return value;
    }

    // Starts on the opening bracket and ends behind the closing one. The loop looks for the
    // closing bracket again after each comma, so [1,] gives one element, while [,] fails because
    // ReadWord finds no word before the comma.
    void ReadItems(Json& value, int level)
    {
        const bool isObject = _text[_at++] == '{';
        const char end = isObject ? '}' : ']';
        // The kind must be set before the members are read: Find answers only for an object, and
        // the check for a repeated name relies on it.
        value._kind = isObject ? Json::Kind::Object : Json::Kind::List;
        for (SkipBlanks(); Peek() != end; SkipBlanks())
        {
            std::string key;
            if (isObject)
            {
                if (Peek() != '"')
                    Fail("a name in quotes was expected");
                key = String();
                if (value.Find(key))
                    Fail("\"" + key + "\" stands here twice");
                SkipBlanks();
                Take(':');
            }
            value._items.push_back(Value(level + 1));
            value._items.back()._key = std::move(key);
            SkipBlanks();
            if (Peek() != end)
                Take(',');
        }
        ++_at;
    }

    void ReadWord(Json& value)
    {
        // A slash ends the word as well, so that a comment may follow without a blank: 12//x gives
        // 12.
        const size_t end = std::min(_text.find_first_of(" \t\r\n,:]}/\"", _at), _text.size());
        const std::string_view word = _text.substr(_at, end - _at);
        if (word == "true" || word == "false")
        {
            value._kind = Json::Kind::Flag;
            value._number = word == "true";
        }
        else if (word != "null")
        {
            value._kind = Json::Kind::Number;
            const auto [stop, error] = std::from_chars(word.data(), word.data() + word.size(), value._number);
            // The number must fill the whole word: for 12px the reader stops at the p, and 1e999
            // gives a range error. The test for an empty word has to come before IsNumberStart,
            // which looks at the first character.
            if (word.empty() || error != std::errc() || stop != word.data() + word.size() || !IsNumberStart(word))
                Fail("a value was expected" + (word.empty() ? "" : ", not " + std::string(word.substr(0, 40))));
        }
        _at = end;
    }

    static bool IsNumberStart(std::string_view word) // the standard's reader also takes "inf" and "nan"
    {
        // The condition serves as the index: 1 for "-5", 0 for "5". A lone "-" is compared itself
        // and refused.
        const char first = word[word.front() == '-' && word.size() > 1];
        return first >= '0' && first <= '9';
    }

    // Starts on the opening quote and ends behind the closing one.
    std::string String()
    {
        std::string text;
        for (++_at; Peek() != '"'; ++_at)
        {
            // Peek gives zero at the end of the text, so an unclosed text stops here as well. As
            // no text can hold a raw line break, SkipBlanks is the only place that has to count
            // lines.
            if (uint8_t(Peek()) < 0x20)
                Fail("a text ends with its line");
            if (Peek() != '\\')
            {
                text += Peek();
                continue;
            }
            ++_at;
            // The two run side by side: n stands at index 5 in the first, the line break at index
            // 5 in the second.
            constexpr std::string_view escapes = "\"\\/bfnrt", meanings = "\"\\/\b\f\n\r\t";
            if (Peek() == 'u')
                AppendUtf8(text, CodePoint());
            else if (const size_t found = escapes.find(Peek()); found != std::string_view::npos)
                text += meanings[found];
            else
                Fail("an unknown escape");
        }
        ++_at;
        return text;
    }

    // Code points above 0xFFFF are written as two escapes, a high half from 0xD800 to 0xDBFF and a
    // low half from 0xDC00 to 0xDFFF. Either half alone is an error.
    uint32_t CodePoint()
    {
        const uint32_t code = HexUnit();
        if (code < 0xD800 || code > 0xDFFF)
            return code;
        if (code > 0xDBFF || _text.substr(_at + 1, 2) != "\\u")
            Fail("half a surrogate pair");
        _at += 2;
        const uint32_t low = HexUnit();
        if (low < 0xDC00 || low > 0xDFFF)
            Fail("half a surrogate pair");
        // Each half gives ten bits: 0xD83D and 0xDE00 make 0x10000 + 0xF400 + 0x200 = 0x1F600.
        return 0x10000 + ((code - 0xD800) << 10) + (low - 0xDC00);
    }

    uint32_t HexUnit() // from the u to its last digit
    {
        uint32_t unit = 0;
        const char* first = _text.data() + _at + 1;
        // The u and four digits need five characters, which is checked before from_chars may touch
        // them. A character that is no digit stops it early, so its pointer falls short of first +
        // 4.
        if (_text.size() - _at < 5 || std::from_chars(first, first + 4, unit, 16).ptr != first + 4)
            Fail("four hexadecimal digits were expected");
        // Stays on the last digit: the loop in String takes the step beyond it, and CodePoint
        // looks for the second escape at _at + 1.
        _at += 4;
        return unit;
    }

    // A line comment is skipped up to its line break but not over it, so the next round counts
    // that line.
    void SkipBlanks()
    {
        while (_at < _text.size())
        {
            const std::string_view rest = _text.substr(_at);
            if (rest.front() == '\n')
                ++_line, ++_at;
            else if (rest.front() == ' ' || rest.front() == '\t' || rest.front() == '\r')
                ++_at;
            else if (rest.starts_with("//"))
                _at = std::min(_text.find('\n', _at), _text.size());
            else if (rest.starts_with("/*"))
            {
                const size_t end = _text.find("*/", _at + 2);
                if (end == std::string_view::npos)
                    Fail("this comment never ends");
                // The jump to the end passes over line breaks that the loop never sees, so they
                // are counted here.
                _line += int(std::count(_text.begin() + _at, _text.begin() + end, '\n'));
                _at = end + 2;
            }
            else
                return;
        }
    }

    char Peek() const // a zero at the end, which fits nothing
    {
        return _at < _text.size() ? _text[_at] : '\0';
    }

    void Take(char expected)
    {
        if (Peek() != expected)
            Fail(std::string("'") + expected + "' was expected");
        ++_at;
    }

    [[noreturn]] void Fail(const std::string& what) const
    {
        throw std::runtime_error(*_file + ":" + std::to_string(_line) + ": " + what);
    }

    std::string_view _text;
    size_t _at = 0;
    int _line = 1;
    std::shared_ptr<const std::string> _file;
};

// Takes line and file from the other value, so that a later fault points to the place in the file
// where that one stood.
Json::Json(const Json& place, std::string key, std::string text)
    : _kind(Kind::Text),
      _line(place._line),
      _key(std::move(key)),
      _text(std::move(text)),
      _file(place._file)
{
}

Json Json::Parse(std::string_view text, std::string file) { return JsonParser(text, std::move(file)).Read(); }

// Searches from the front, so the cost grows with the number of members. The test of the kind
// matters for lists: their parsed elements have empty keys, which an empty key would match.
const Json* Json::Find(std::string_view key) const
{
    const auto found = std::find_if(_items.begin(), _items.end(), [key](const Json& item) { return item._key == key; });
    return _kind == Kind::Object && found != _items.end() ? &*found : nullptr;
}

Json* Json::Find(std::string_view key) { return const_cast<Json*>(std::as_const(*this).Find(key)); }

bool Json::Flag() const { return Expect(Kind::Flag)._number != 0; }
double Json::Number() const { return Expect(Kind::Number)._number; }
const std::string& Json::Text() const { return Expect(Kind::Text)._text; }

// Gives messages such as "count should be a number, not a text", with "this" for a value without a
// key.
const Json& Json::Expect(Kind kind) const
{
    if (_kind != kind)
        Fail(std::string(_key.empty() ? "this" : _key) + " should be " + KindNames[int(kind)] + ", not "
            + KindNames[int(_kind)]);
    return *this;
}

std::string Json::Write() const
{
    std::string text;
    AppendTo(text);
    return text;
}

void Json::AppendTo(std::string& text) const
{
    switch (_kind)
    {
    case Kind::Null: text += "null"; return;
    case Kind::Flag: text += Flag() ? "true" : "false"; return;
    case Kind::Text: return AppendQuoted(text, _text);
    case Kind::Number:
    {
        char digits[32];
        // Whole numbers below 1e15 go through int64_t because the shortest form of a double may
        // have an exponent: 100000 would become 1e+05.
        const bool isWhole = std::abs(_number) < 1e15 && _number == std::floor(_number); // an id keeps all its digits
        const auto written = isWhole ? std::to_chars(digits, std::end(digits), int64_t(_number))
                                     : std::to_chars(digits, std::end(digits), _number);
        text.append(digits, written.ptr);
        return;
    }
    case Kind::List:
    case Kind::Object: break;
    }
    const bool isObject = _kind == Kind::Object;
    text += isObject ? '{' : '[';
    for (const Json& item : _items)
    {
        if (&item != &_items.front())
            text += ',';
        if (isObject)
            AppendQuoted(text, item._key), text += ':';
        item.AppendTo(text);
    }
    text += isObject ? '}' : ']';
}

// A value that was not parsed has no file and gives "?:0".
std::string Json::Where() const { return (_file ? *_file : "?") + ":" + std::to_string(_line); }

void Json::Fail(std::string_view what) const { throw std::runtime_error(Where().append(": ").append(what)); }

} // namespace Shared
