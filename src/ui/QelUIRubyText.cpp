#include "ui/QelUIRubyText.hpp"

#include "base/Format.hpp"
#include "core/util/StringExtensions.hpp"

#include <algorithm>
#include <cmath>

namespace App
{

HOVRA_COMPONENT(QelUIRubyText)

namespace
{

using StringExtensions::ReplaceAll;

// While a word is written, its reading waits for its last letter.
std::string WithoutOpenReading(std::string text)
{
    const size_t open = text.rfind("<r");
    const bool isReading =
        open != text.npos && (text.compare(open, 3, "<r=") == 0 || text.compare(open, 6, "<ruby=") == 0);
    const size_t end = isReading && text.find("</r", open) == text.npos ? text.find('>', open) : text.npos;
    return end == text.npos ? text : text.erase(open, end + 1 - open);
}

} // namespace

void QelUIRubyText::Bind(SceneFields& fields)
{
    fields.Bind(NAMED(_text, _rubyVerticalOffset, _rubyScale, _rubyShowType, _allVCompensationRuby,
        _allVCompensationRubyLineHeight, _useNonBreakingSpace, _centerSupport));
}

void QelUIRubyText::WhenCreated()
{
    if (!_text.empty())
        SetTextCustom(_text);
}

void QelUIRubyText::SetText(const std::string& text)
{
    _text = text;
    SetTextCustom(text);
}

void QelUIRubyText::SetTextCustom(const std::string& text)
{
    if (!_tmpText)
        _tmpText = Get<Label>();
    if (Label* label = _tmpText)
        label->Text = ReplaceRubyTags(text);
}

float QelUIRubyText::GetTextWidth(const std::string& text)
{
    if (!_tmpText)
        _tmpText = Get<Label>();
    return _tmpText ? MeasureText(text, {.Size = _tmpText->Size, .Wraps = false}).X : 0;
}

// The first closing tag ends a pair; short and long names may be mixed.
std::vector<QelUIRubyText::Pair> QelUIRubyText::FindPairs(const std::string& line)
{
    std::vector<Pair> pairs;
    for (size_t at = 0; (at = line.find("<r", at)) != line.npos;)
    {
        const size_t name = line.compare(at, 6, "<ruby=") == 0 ? 6 : line.compare(at, 3, "<r=") == 0 ? 3 : 0;
        const size_t open = name ? line.find('>', at + name) : line.npos;
        if (open == line.npos)
        {
            ++at;
            continue;
        }
        const size_t shortEnd = line.find("</r>", open), longEnd = line.find("</ruby>", open);
        const size_t end = std::min(shortEnd, longEnd);
        if (end == line.npos)
            break;
        const size_t next = end + (end == longEnd ? 7 : 4);
        pairs.push_back({line.substr(at, next - at), line.substr(at + name, open - at - name),
            line.substr(open + 1, end - open - 1)});
        at = next;
    }
    return pairs;
}

std::string QelUIRubyText::DeleteReadings(std::string text)
{
    for (const Pair& pair : FindPairs(text))
        text = ReplaceAll(std::move(text), pair.Whole, pair.Base);
    return text;
}

void QelUIRubyText::ShowBeginning(Label* label, const std::string& beginning)
{
    if (!label)
        return;
    const auto readings = label->Get<QelUIRubyText>();
    // Readings begin a text of several lines with a character that isn't seen.
    const bool hasLines = readings && readings->GetText().find('\n') != std::string::npos;
    const std::string shown = WithoutOpenReading(beginning) + (hasLines ? "\n" : "");
    const TextLayout layout = label->LayoutOf(readings ? readings->ReplaceRubyTags(shown) : shown);
    label->VisibleCharacters = int(layout.Characters.size());
}

// How much smaller a label that fits itself will set the text.
float QelUIRubyText::ShrinkEstimate(const std::vector<std::string>& lines)
{
    if (!_tmpText || _tmpText->LeastSize <= 0)
        return 1;
    std::string plain;
    int pairCount = 0, lineCount = 0;
    for (std::string line : lines)
    {
        for (const Pair& pair : FindPairs(line))
        {
            line = ReplaceAll(line, pair.Whole, pair.Base);
            ++pairCount;
        }
        lineCount += !line.empty();
        plain += (plain.empty() ? "" : "\n") + line;
    }
    const Vector2 wanted = MeasureText(plain, {.Size = _tmpText->Size, .Wraps = false});
    const Vector2 room = _tmpText->GetRect()->GetRect().Size();
    const float widthRate = wanted.X >= room.X && wanted.X > 0 ? room.X / wanted.X : 1;
    float heightRate = 1;
    if (wanted.Y >= room.Y && wanted.Y > 0)
    {
        const float low = _tmpText->LeastSize / _tmpText->Size;
        const float k =
            _allVCompensationRuby ? std::pow(0.8f, _rubyScale * float(pairCount) + float(lineCount)) : 0.85f;
        heightRate = std::clamp(room.Y / wanted.Y * k, low, 1 / low);
    }
    return std::min(widthRate, heightRate);
}

std::string QelUIRubyText::ReplaceRubyTags(const std::string& text)
{
    if (text.empty())
        return text;
    const std::vector<std::string> lines = StringExtensions::SplitLines(text);
    const std::string space = _useNonBreakingSpace ? "\u00a0" : " ";
    const float shrink = ShrinkEstimate(lines), spaceWidth = GetTextWidth(space);
    const bool isCentred = _tmpText && _tmpText->Align == TextAlign::Centre;

    std::string result;
    for (std::string line : lines)
    {
        std::string plain = line;
        const std::vector<Pair> pairs = FindPairs(line);
        for (const Pair& pair : pairs)
        {
            const float ruby = GetTextWidth(pair.Ruby) * _rubyScale * shrink, base = GetTextWidth(pair.Base) * shrink;
            const float compensation = (base - ruby) * 0.5f, offset = -(base + ruby) * 0.5f;
            // A long line may break, but not between a word and its reading.
            line = ReplaceAll(line, pair.Whole,
                "<nobr>" + CreateReplaceValue(pair.Base, pair.Ruby, offset, compensation) + "</nobr>");
            plain = ReplaceAll(plain, pair.Whole, pair.Base);
            if (!isCentred || (pairs.size() > 1 && _centerSupport))
                continue;
            if (compensation < 0 && _rubyShowType == RubyShowType::RubyAlignment)
                line = Format("{0}<space={1}>", {line, -compensation});
            else if (base > ruby)
                line = Format(
                    "<space={0}><margin-right={1}>{2}</margin>", {-compensation * 0.5f, compensation * 0.5f, line});
        }
        if (pairs.size() > 1 && _centerSupport && _tmpText)
        {
            const auto leftOf = [this](const std::string& shown)
            {
                _tmpText->Text = shown;
                const TextLayout& layout = _tmpText->Layout();
                return layout.Lines.empty() ? 0 : layout.Lines[0].Left;
            };
            const float before = leftOf(plain), after = leftOf(line);
            line = Format("<space={0}>{1}", {before - after, line});
        }
        result += line + "\n";
    }
    if (lines.size() > 1 && _allVCompensationRuby)
        // An invisible character in the size of a reading gives every line the same room above.
        result = Format("<line-height={0}><voffset={1}><size={2}%>{3}</size></voffset><space={4}>",
                     {_allVCompensationRubyLineHeight, _rubyVerticalOffset,
                         _rubyScale * (_useNonBreakingSpace ? 100 : 10), space, -spaceWidth * _rubyScale})
            + result;
    return result;
}

std::string QelUIRubyText::CreateReplaceValue(
    const std::string& base, const std::string& ruby, float offset, float compensation) const
{
    const float size = _rubyScale * 100;
    if (compensation < 0 && _rubyShowType == RubyShowType::RubyAlignment)
        return Format("<space={0}>{1}<space={2}><voffset={3}><size={4}%>{5}</size></voffset>",
            {-compensation, base, offset, _rubyVerticalOffset, size, ruby});
    if (_tmpText && _tmpText->Align == TextAlign::Right)
        return Format("<space={0}><voffset={1}><size={2}%>{3}</size></voffset><space={4}>{5}",
            {compensation, _rubyVerticalOffset, size, ruby, offset, base});
    return Format("{0}<space={1}><voffset={2}><size={3}%>{4}</size></voffset><space={5}>",
        {base, offset, _rubyVerticalOffset, size, ruby, compensation});
}

} // namespace App
