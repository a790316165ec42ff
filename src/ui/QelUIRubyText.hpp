#pragma once
#include "core/App.hpp"
#include "engine/ui/Label.hpp"

#include <string>

namespace App
{

// Sets small readings above words: "<r=もの>物</r>" or "<ruby=…>…</ruby>". It writes the label on the same object,
// turning each pair into steps of the pen that the label understands.
class QelUIRubyText final : public Component
{
public:
    enum class RubyShowType
    {
        RubyAlignment, // a long reading pushes its neighbours away
        BaseAlignment // it hangs over both sides
    };

    const std::string& GetText() const { return _text; } // as it was given
    void SetText(const std::string& text);
    void SetTextCustom(const std::string& text); // shows it without remembering it

    std::string ReplaceRubyTags(const std::string& text);
    static std::string DeleteReadings(std::string text);
    // Of a label's text, with readings or without, which is told letter by letter: each one stands where it stays.
    static void ShowBeginning(Label* label, const std::string& beginning);

private:
    struct Pair
    {
        std::string Whole, Ruby, Base;
    };

    void Bind(SceneFields& fields) override;
    void WhenCreated() override;
    float GetTextWidth(const std::string& text);
    static std::vector<Pair> FindPairs(const std::string& line);
    float ShrinkEstimate(const std::vector<std::string>& lines);
    std::string CreateReplaceValue(
        const std::string& base, const std::string& ruby, float offset, float compensation) const;

    std::string _rubyVerticalOffset = "1em";
    float _rubyScale = 0.5f;
    RubyShowType _rubyShowType = RubyShowType::BaseAlignment;
    bool _allVCompensationRuby = true;
    std::string _allVCompensationRubyLineHeight = "1.945em";
    bool _useNonBreakingSpace = false, _centerSupport = false;

    std::string _text;
    Handle<Label> _tmpText;
};

} // namespace App

ENUM_MEMBERS(App::QelUIRubyText::RubyShowType, {"RubyAlignment", 0}, {"BaseAlignment", 1});
