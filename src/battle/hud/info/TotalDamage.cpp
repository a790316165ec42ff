/*
 * Shows the damage total, which appears at once with the first positive amount and counts up to
 * each later one in half a second. News of a turn sends it away.
 */
#include "battle/hud/info/TotalDamage.hpp"

#include "battle/BattleNews.hpp"
#include "core/util/StringExtensions.hpp"
#include "engine/Tween.hpp"
#include "ui/UIUtil.hpp"

namespace App
{

HOVRA_COMPONENT(TotalDamage)

void TotalDamage::Bind(SceneFields& fields)
{
    ClipMark::Bind(fields);
    fields.Bind(NAMED(_textDamage));
}

void TotalDamage::WhenCreated()
{
    ClipMark::WhenCreated();
    BattleNews::OnTotalDamage.Add({this, [this](int64_t total) { SetDamage(total); }});
    BattleNews::OnTurn.Add({this, [this](bool) { Out(); }});
}

void TotalDamage::SetDamage(FixedValueInt64 total)
{
    constexpr float CountSeconds = 0.5f;
    if (total <= FixedValueInt64())
        return;
    _value = total;
    if (CurrentState() != State::Idle)
    {
        // Counting starts from the number on display, so a total that arrives in mid-count goes on
        // from there. The end writes _value itself, so the last text is the exact total.
        Tween::Go(_valueDisp, int64_t(total), CountSeconds, {this, &TotalDamage::UpdateText},
            {.OnComplete = {this, [this] { UpdateText(int64_t(_value)); }}});
        return;
    }
    UpdateText(int64_t(total));
    SetActive(true);
}

void TotalDamage::UpdateText(int64_t value)
{
    _valueDisp = value;
    UIUtil::SetText(_textDamage, StringExtensions::WithComma(value));
}

} // namespace App
