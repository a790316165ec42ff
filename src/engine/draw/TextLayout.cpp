#include "engine/draw/TextLayout.hpp"

#include "base/Format.hpp"
#include "engine/draw/Font.hpp"
#include "engine/Palette.hpp"
#include "engine/TextLanguage.hpp"

#include <algorithm>
#include <charconv>
#include <climits>
#include <optional>
#include <tuple>
#include <utility>

namespace Engine
{

namespace
{

// What stands in a text besides characters: a step of the pen or the end of a line.
struct Item
{
    char32_t Code = 0; // 0: only a step
    float Step = 0, Shift = 0; // of the pen, and of the character from it, in pixels
    float Size = 0, Raise = 0;
    Colour Tint{};
    bool HasOwnColour = false, IsBold = false;
    int Tie = 0; // above 0: stays beside the others that have the same
    Font* Face = &Font::Instance();
    std::optional<TextLook> Look{};
    float MarginRight = 0;
};

constexpr std::u32string_view NeverFirst = U"、。，．・：；？！」』）］｝〉》】〕’”ー々ゝゞヽヾぁぃぅぇぉっゃゅょゎァィ"
                                           U"ゥェォッャュョヮヵヶ…‥～%％℃,.!?:;)]}'\"";
constexpr std::u32string_view NeverLast = U"「『（［｛〈《【〔‘“([{$￥";

constexpr std::u32string_view CurlyQuotes = U"‘’“”";

bool IsWide(char32_t c) { return c >= 0x2e80; } // Japanese breaks between most characters, Latin between words
bool IsHiragana(char32_t c) { return c >= 0x3041 && c < 0x30a0; }
bool IsKatakana(char32_t c) { return c > 0x30a0 && c < 0x3100 && c != U'・'; }
bool IsKanji(char32_t c) { return c >= 0x4e00 && c < 0xa000; }
bool IsDigit(char32_t c) { return c >= '0' && c <= '9'; }
bool IsBlank(char32_t c) { return c == ' ' || c == 0x3000; }
bool IsOneOf(char32_t c, std::u32string_view all) { return all.find(c) != all.npos; }

bool MayBreak(const Item& before, const Item& after)
{
    if ((before.Tie && before.Tie == after.Tie) || IsBlank(after.Code))
        return false;
    if (IsBlank(before.Code) || before.Code == '-')
        return true;
    if (IsOneOf(after.Code, NeverFirst) || IsOneOf(before.Code, NeverLast))
        return false;
    if (IsKatakana(after.Code) && IsKatakana(before.Code))
        return false;
    if (IsDigit(before.Code) && (IsHiragana(after.Code) || IsKatakana(after.Code) || IsKanji(after.Code)))
        return false;
    return IsWide(before.Code) || IsWide(after.Code);
}

// The right half of these is blank and may stand beyond a line's end.
float BlankBehind(const Item& item) { return IsOneOf(item.Code, U"、。，．」』）］】") ? item.Step / 2 : 0; }

// How much it hurts to end a line before a character of a Japanese text, which has no spaces: least after a pause, most
// inside a word. What is a word is guessed from the kinds of characters and the small words behind it.
float CostOfBreak(const std::vector<Item>& items, size_t at)
{
    constexpr std::u32string_view Ends = U"。！？…―", Brackets = U"」』）］";
    const char32_t before = items[at - 1].Code, after = items[at].Code, earlier = at > 1 ? items[at - 2].Code : 0;
    if (IsOneOf(before, Ends) || (IsOneOf(before, Brackets) && IsOneOf(earlier, Ends) && !IsHiragana(after)))
        return 0;
    if (IsBlank(before) || IsOneOf(before, U"、，：,-"))
        return 1;
    if (IsOneOf(before, Brackets))
        return IsHiragana(after) ? 12 : 3;
    if (IsOneOf(before, U"・を"))
        return 3;
    if (!IsHiragana(before))
        return IsHiragana(after) ? 18 : IsKatakana(before) != IsKatakana(after) || IsDigit(after) ? 9 : 13;

    constexpr std::u32string_view Polite = U"おご"; // they open a word
    if (IsOneOf(before, Polite) && !IsKanji(earlier))
        return 20;
    if (IsOneOf(after, Polite) && at + 1 < items.size() && IsKanji(items[at + 1].Code))
        return 4;
    if (!IsHiragana(after))
        return IsOneOf(before, U"えきけげしせちねびべみめりれ") ? 10 : 3; // often the first half of a verb
    const bool isSmallWord = !IsHiragana(earlier)
        && (before == U'は'
            || (IsOneOf(before, U"がにとものへ") && !IsOneOf(after, U"がかさしですとにのはもよらりるをんう")));
    return isSmallWord ? 6 : before == U'て' ? 9 : 14;
}

// Texts of the design data also use a few plain names. The red one can be read on night and on lit paper.
std::optional<Colour> ParseTint(std::string_view text)
{
    static constexpr std::pair<std::string_view, uint32_t> Names[] = {{"red", 0xe23b2e}, {"white", 0xffffff},
        {"black", 0}, {"yellow", 0xffff00}, {"green", 0x00ff00}, {"blue", 0x0000ff}, {"orange", 0xff8000}};
    for (const auto& [name, value] : Names)
        if (text == name)
            return Colour::Of(value);
    return ParseColour(text);
}

// "1.5em" and "70%" count in the present size, a number alone in pixels.
float ParseLength(std::string_view text, float size)
{
    float value = 0;
    const auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), value);
    const std::string_view unit = text.substr(size_t(end - text.data()));
    return error != std::errc() ? 0 : unit == "em" ? value * size : unit == "%" ? value * size / 100 : value;
}

// Design data name fonts and looks with their folders.
std::string_view NameIn(std::string_view path) { return path.substr(path.rfind('/') + 1); }

// Texts join words and numbers with full-width signs, or with a colon alone. English takes its own, with the blanks
// that belong to them, and has the dots of "…" on the line.
void SetLatinSigns(std::vector<Item>& items)
{
    constexpr float HalfHeight = 0.33f; // sizes; where the typeface draws them
    const auto isJapanese = [](const Item& item) { return item.Code >= 0x3040 && item.Code < 0xa000; };
    const auto isLetter = [](char32_t code) { return (code | 0x20) >= 'a' && (code | 0x20) <= 'z'; };
    if (TextLanguage != "en" || std::ranges::any_of(items, isJapanese))
        return;
    static constexpr std::pair<char32_t, char32_t> Signs[] = {
        {U'：', U':'}, {U'「', U'“'}, {U'」', U'”'}, {U'【', U'['}, {U'】', U']'}, {U'～', U'–'}};
    for (size_t i = 0; i < items.size(); ++i)
    {
        Item& item = items[i];
        if (item.Code == U'…')
            item.Raise -= HalfHeight * item.Size;
        const char32_t next = i + 1 < items.size() ? items[i + 1].Code : 0;
        const float blank = item.Face->Advance(' ') * item.Size;
        if (item.Code == ':' && i > 0 && isLetter(items[i - 1].Code) && (isLetter(next) || IsDigit(next)))
            item.Step += blank; // behind a name
        const auto sign = std::ranges::find(Signs, item.Code, &std::pair<char32_t, char32_t>::first);
        if (sign == std::end(Signs))
            continue;
        const bool isOpen = item.Code == U'～' && (!next || next == ')') && i > 2 && items[i - 1].Code == 't'
            && items[i - 2].Code == 'p' && IsDigit(items[i - 3].Code);
        item.Code = isOpen ? U'+' : sign->second; // "50pt～" has no end
        item.Step = item.Face->Advance(item.Code) * item.Size;
        if (item.Code == ':' || (item.Code == ']' && next))
            item.Step += blank;
        else if (item.Code == U'–' && i > 0 && next && next != ' ') // between dates, which have dashes of their own
        {
            item.Shift = blank / 2;
            item.Step += blank;
        }
    }
}

// The typeface draws curly quotes as wide as Japanese characters. Beside Latin letters they take what is seen of them.
void NarrowQuotes(std::vector<Item>& items)
{
    constexpr float Margin = 0.05f; // sizes
    const auto isLatin = [&items](size_t i)
    { return i < items.size() && items[i].Code > ' ' && !IsWide(items[i].Code); };
    const auto opensNextWord = [&](size_t i) // which is still to be written
    { return i > 0 && i + 1 == items.size() && items[i - 1].Code == ' ' && isLatin(i - 2); };
    for (size_t i = 0; i < items.size(); ++i)
        if (Item& item = items[i];
            CurlyQuotes.find(item.Code) != CurlyQuotes.npos && (isLatin(i - 1) || isLatin(i + 1) || opensNextWord(i)))
        {
            const Font::Ink ink = item.Face->InkOf(item.Code);
            item.Shift = (Margin - ink.Left) * item.Size;
            item.Step = (ink.Width + 2 * Margin) * item.Size;
        }
}

class Setter
{
public:
    Setter(std::string_view text, const TextStyle& style, float size, float width)
        : _style(style),
          _size(size),
          _width(width),
          _lineHeight(size * style.LineSpacing)
    {
        _now.Size = size;
        Read(text);
    }

    bool SetLines(TextLayout& to);

private:
    void Read(std::string_view text);
    bool ReadTag(std::string_view tag);
    std::vector<const Item*> FillLines(const std::vector<Item>& items) const;
    std::vector<const Item*> KeepPhrases(const std::vector<Item>& items) const;
    void EndLine(std::vector<Item>& items)
    {
        SetLatinSigns(items);
        NarrowQuotes(items);
        _paragraphs.push_back(std::exchange(items, {}));
    }

    const TextStyle& _style;
    float _size, _width, _lineHeight, _indent = 0;
    int _ties = 0;
    Item _now;
    std::vector<Item> _before; // the styles that open tags have changed
    std::vector<Item> _items;
    std::vector<std::vector<Item>> _paragraphs;
};

bool Setter::ReadTag(std::string_view tag)
{
    const bool isEnd = tag.starts_with('/');
    const size_t sign = std::min(tag.find('='), tag.size());
    const std::string_view name = tag.substr(isEnd, sign - isEnd);
    std::string_view value = tag.substr(std::min(sign + 1, tag.size()));
    if (value.size() > 1 && value.front() == '"' && value.back() == '"')
        value = value.substr(1, value.size() - 2);

    if (name == "space")
        _items.push_back({.Step = ParseLength(value, _now.Size), .Size = _now.Size, .Tie = _now.Tie});
    else if (name == "line-height")
        _lineHeight = isEnd ? _size * _style.LineSpacing : ParseLength(value, _size);
    else if (name == "line-indent")
        _indent = isEnd ? 0 : value.ends_with('%') ? ParseLength(value, _width) : ParseLength(value, _size);
    else if (name == "br")
        EndLine(_items);
    else if (name != "color" && name != "alpha" && name != "size" && name != "b" && name != "voffset" && name != "nobr"
        && name != "margin-right" && name != "margin" && name != "font" && name != "material")
        return name == "i" || name == "u" || name == "link";
    else if (isEnd)
    {
        if (!_before.empty())
        {
            _now = _before.back();
            _before.pop_back();
        }
    }
    else
    {
        _before.push_back(_now);
        if (const auto colour = name == "color" ? ParseTint(value) : std::nullopt)
        {
            _now.Tint = *colour;
            _now.HasOwnColour = true;
        }
        else if (name == "alpha" && value.size() == 3)
        {
            int alpha = 255;
            std::from_chars(value.data() + 1, value.data() + 3, alpha, 16);
            _now.Tint.A = float(alpha) / 255;
        }
        else if (name == "size")
            _now.Size =
                value.ends_with('%') ? ParseLength(value, _size) : ParseLength(value, _size) * _size / _style.Size;
        else if (name == "b")
            _now.IsBold = true;
        else if (name == "voffset")
            _now.Raise = ParseLength(value, _now.Size);
        else if (name == "nobr")
            _now.Tie = ++_ties;
        else if (name == "margin-right")
            _now.MarginRight = ParseLength(value, _now.Size);
        else if (name == "font")
            _now.Face = &Font::Find(std::string(NameIn(value)));
        else if (const auto look = name == "material" && FindTextLook ? FindTextLook(NameIn(value)) : std::nullopt)
        {
            _now.Look = look;
            _now.Tint = look->Tint;
            _now.HasOwnColour = true;
        }
    }
    return true;
}

void Setter::Read(std::string_view text)
{
    while (!text.empty())
    {
        const size_t end = text[0] == '<' && _style.IsRich ? text.find('>') : text.npos;
        if (end != text.npos && ReadTag(text.substr(1, end - 1)))
        {
            text.remove_prefix(end + 1);
            continue;
        }
        if (text[0] == '\n' || text[0] == '\r')
        {
            if (text[0] == '\n')
                EndLine(_items);
            text.remove_prefix(1);
            continue;
        }
        size_t size = 1;
        while (size < text.size() && (uint8_t(text[size]) & 0xc0) == 0x80)
            ++size;
        const std::u16string units = Shared::ToUtf16(text.substr(0, size));
        Item item = _now;
        item.Code = units.size() == 2 ? 0x10000 + (char32_t(units[0] & 0x3ff) << 10) + (units[1] & 0x3ff) : units[0];
        item.Step = item.Face->Advance(item.Code) * item.Size;
        _items.push_back(item);
        text.remove_prefix(size);
    }
    if (!_items.empty() || _paragraphs.empty()) // a line break at the very end begins no line
        EndLine(_items);
}

// As much as fits on each line.
std::vector<const Item*> Setter::FillLines(const std::vector<Item>& items) const
{
    std::vector<const Item*> ends;
    const Item* const end = items.data() + items.size();
    const Item *start = items.data(), *best = nullptr;
    float width = _indent;
    for (const Item* item = start; item < end; ++item)
    {
        if (item > start && MayBreak(item[-1], *item))
            best = item;
        width += item->Step;
        if (!_style.Wraps || width - BlankBehind(*item) <= _width || IsBlank(item->Code) || item == start)
            continue;
        if (!best && item->Tie)
            continue;
        start = best ? best : item; // a word wider than the area is cut
        ends.push_back(start);
        best = nullptr;
        width = _indent;
        item = start - 1;
    }
    ends.push_back(end);
    return ends;
}

// No more lines than needed, each with whole phrases. None where a word is wider than the area.
std::vector<const Item*> Setter::KeepPhrases(const std::vector<Item>& items) const
{
    constexpr float CostOfRoom = 7, CostOfRest = 8; // for an empty line, and for a last one that has next to nothing
    struct Way
    {
        int Lines = INT_MAX;
        float Cost = 0;
        size_t Before = 0; // where its last line begins
    };
    std::vector<Way> ways(items.size() + 1); // up to each character
    ways[0].Lines = 0;
    for (size_t start = 0; start < items.size(); ++start)
    {
        float width = _indent;
        for (size_t end = start + 1; ways[start].Lines < INT_MAX && end <= items.size(); ++end)
        {
            width += items[end - 1].Step;
            if (width - BlankBehind(items[end - 1]) > _width && !IsBlank(items[end - 1].Code))
                break;
            const bool isLast = end == items.size();
            if (!isLast && !MayBreak(items[end - 1], items[end]))
                continue;
            const float room = std::max(0.0f, 1 - width / _width);
            const float cost =
                isLast ? (room > 0.75f ? CostOfRest : 0) : CostOfBreak(items, end) + CostOfRoom * room * room;
            const Way way{ways[start].Lines + 1, ways[start].Cost + cost, start};
            if (std::tie(way.Lines, way.Cost) < std::tie(ways[end].Lines, ways[end].Cost))
                ways[end] = way;
        }
    }
    std::vector<const Item*> ends;
    if (ways.back().Lines < INT_MAX)
        for (size_t end = items.size(); end > 0; end = ways[end].Before)
            ends.insert(ends.begin(), items.data() + end);
    return ends;
}

// Tells whether every word is whole.
bool Setter::SetLines(TextLayout& to)
{
    const Font& font = Font::Instance();
    float baseLine = -font.Ascent() * _size;
    bool isWhole = true;
    const auto place = [&](const Item* first, const Item* last)
    {
        TextLayout::Line line;
        const Item* end = last;
        while (end > first && IsBlank(end[-1].Code)) // hangs over the edge
            --end;
        float margin = 0;
        for (const Item* item = first; item < end; ++item)
        {
            line.Width += item->Step;
            margin = std::max(margin, item->MarginRight);
        }
        if (line.Width > _width && end > first)
            line.Width = std::max(_width, line.Width - BlankBehind(end[-1]));
        const float free = _width - line.Width - margin;
        line.Left = _indent
            + (_style.Align == TextAlign::Left          ? 0
                    : _style.Align == TextAlign::Centre ? free / 2
                                                        : free);
        line.BaseLine = baseLine;
        float pen = line.Left;
        for (const Item* item = first; item < last; ++item)
        {
            if (item->Code)
                to.Characters.push_back({item->Code, {pen + item->Shift, baseLine + item->Raise}, item->Size,
                    item->Tint, item->HasOwnColour, item->IsBold, item->Face, item->Look, int(to.Lines.size())});
            pen += item->Step;
        }
        to.Size.X = std::max(to.Size.X, line.Width + _indent);
        to.Lines.push_back(line);
        baseLine -= _lineHeight;
    };

    for (const auto& items : _paragraphs)
    {
        std::vector<const Item*> ends = FillLines(items);
        if (ends.size() > 1 && std::ranges::any_of(items, IsHiragana, &Item::Code))
            if (auto better = KeepPhrases(items); !better.empty())
                ends = std::move(better);
        const Item* start = items.data();
        for (const Item* end : ends)
        {
            isWhole = isWhole && (end == items.data() + items.size() || MayBreak(end[-1], *end));
            place(std::exchange(start, end), end);
        }
    }
    to.Size.Y = (font.Ascent() + font.Descent()) * _size + float(to.Lines.size() - 1) * _lineHeight;
    to.TextSize = _size;
    return isWhole;
}

} // namespace

TextLayout::TextLayout(std::string_view text, const TextStyle& style, Vector2 area)
{
    float size = style.Size;
    while (true)
    {
        *this = TextLayout();
        const bool isWhole = Setter(text, style, size, area.X).SetLines(*this);
        const bool fits = isWhole && Size.X <= area.X + 0.5f && Size.Y <= area.Y + 0.5f;
        if (fits || style.LeastSize <= 0 || size <= style.LeastSize)
            break;
        size = std::max(style.LeastSize, size - std::max(0.5f, size * 0.04f));
    }
    const float free = area.Y - Size.Y;
    const float down = style.Anchor == TextAnchor::Top ? 0 : style.Anchor == TextAnchor::Middle ? free / 2 : free;
    for (Character& character : Characters)
        character.Pen.Y -= down;
    for (Line& line : Lines)
        line.BaseLine -= down;
}

Vector2 MeasureText(std::string_view text, const TextStyle& style, float width)
{
    TextStyle plain = style;
    plain.Align = TextAlign::Left;
    plain.Anchor = TextAnchor::Top;
    plain.LeastSize = 0;
    return TextLayout(text, plain, {width, 1e9f}).Size;
}

} // namespace Engine
