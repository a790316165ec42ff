/*
 * Plays one flying text and reports when it is over. Initialize comes first: it stores the
 * callback and takes the hold on the battle news. SetValue then chooses a look, fills the labels
 * and images below it and runs Play, which shows the look and waits for its clip. The clip's end,
 * a hidden root, disabling and a call from outside all meet in Finish, which drops the hold and
 * calls back.
 */
#include "battle/hud/FlyText.hpp"

#include "art/sprites/PicturePaths.hpp"
#include "base/Format.hpp"
#include "engine/Clock.hpp"
#include "ui/UIUtil.hpp"

#include <algorithm>
#include <stdexcept>

namespace App
{

HOVRA_COMPONENT(FlyText)

namespace
{

constexpr float StandardDigit = 3; // longer ones hurry

// Up to three characters run at speed 1, six at 2.
float SpeedOf(size_t length) { return std::max(float(length) / StandardDigit, 1.0f); }

} // namespace

void FlyText::Bind(SceneFields& fields)
{
    CharacterUi::Bind(fields);
    fields.Bind(
        NAMED(_root, _nullDamage, _nullWeak, _nullCritical, _nullCriticalWeak, _nullRegist, _nullHeal, _nullBuff,
            _nullDebuff, _nullAttributionDown, _nullBreak, _nullBreakCritical, _nullRemove, _textDamage, _textString));
    fields.BindOptional(NAMED(_textAnimations, _imageAttributions));
}

void FlyText::Initialize(App::EntityActor* entityActor, Callback<void()> finishAction)
{
    _finishAction = std::move(finishAction);
    _hold.emplace(BattleNews::Show::FlyText);
    _root->Get<CanvasGroup>()->Opacity = 0;
    Offset2D = {};
    // A model 2 high gives 1.5, one of 0.4 gives 0, and anything above 3.5 stays at 3.
    CharacterUi::Initialize(entityActor, {0, std::clamp(entityActor->BattleModelHeight() - 0.5f, 0.0f, 3.0f), 0});
}

SceneObject* FlyText::ChooseLook() const
{
    using enum FlyTextData::TextType;
    // The hit type called Critical chooses the weak looks; a critical blow is told by IsCritical,
    // and both can hold at once.
    const bool isWeak = _dataSet.HitTypeEnum == MstBattleHitTypeEnum::Critical;
    switch (_dataSet.Type)
    {
    case Normal:
        // A break goes before weakness and hit type, which then don't show.
        if (_dataSet.IsBreak)
            return _dataSet.IsCritical ? _nullBreakCritical : _nullBreak;
        if (_dataSet.IsCritical)
            return isWeak ? _nullCriticalWeak : _nullCritical;
        return isWeak                                                ? _nullWeak
            : _dataSet.HitTypeEnum == MstBattleHitTypeEnum::Recovery ? _nullHeal
            : _dataSet.HitTypeEnum == MstBattleHitTypeEnum::Defend   ? _nullRegist
                                                                     : _nullDamage;
    case Text: return _nullDamage;
    case Buff: return _nullBuff;
    case Debuff: return _nullDebuff;
    case AttributionDown: return _nullAttributionDown;
    case Remove: return _nullRemove;
    }
    throw std::out_of_range("an unknown kind of flying text");
}

void FlyText::SetValue(const FlyTextData& dataSet)
{
    using enum FlyTextData::TextType;
    _dataSet = dataSet;
    _look = ChooseLook();
    // The chosen look goes off as well, so nothing of the last text is seen until Play turns it
    // on.
    for (SceneObject* look : _look->Parent()->Children())
        look->SetActive(false);
    if (dataSet.Type == Normal)
        SetDamage(dataSet.Value);
    if (dataSet.Type == Normal || dataSet.Type == AttributionDown)
        SetAttribution(dataSet.AttributionEnum);
    if (dataSet.Type == Text)
        SetAnimationSpeed(SpeedOf(CountUtf16(dataSet.Text)) * Clock::TimeScale());
    if (dataSet.Type == Text || dataSet.Type == Buff || dataSet.Type == Debuff)
        SetText(_textString, dataSet.Text);
    Run(Play());
}

void FlyText::SetDamage(int64_t value) const
{
    // Negating as unsigned also works for the lowest int64_t, whose positive counterpart doesn't
    // fit the signed type.
    const std::string digits = std::to_string(value < 0 ? 0 - uint64_t(value) : uint64_t(value));
    // The speed goes by the digits, so a "MISS" counts as one character.
    SetAnimationSpeed(SpeedOf(digits.size()));
    SetText(_textDamage, value == 0 ? "MISS" : digits);
}

// The lists hold labels of several looks; only those below the chosen one are written to.
void FlyText::SetText(const std::vector<Handle<Label>>& labels, const std::string& text) const
{
    for (const auto& label : labels)
        if (label && label->GetSceneObject()->IsBelow(_look))
            label->Text = text;
}

void FlyText::SetAttribution(MstAttributionEnum attribution) const
{
    for (const auto& image : _imageAttributions)
        if (image && image->GetSceneObject()->IsBelow(_look))
        {
            image->Picture = GetPicturePath(attribution);
            image->SetEnabled(attribution != MstAttributionEnum::None);
        }
}

void FlyText::SetAnimationSpeed(float speed) const
{
    for (const auto& animation : _textAnimations)
        if (animation)
            animation->SetAnimationSpeed(speed);
}

Routine FlyText::Play()
{
    _root->GetTransform()->SetLocalPosition({});
    _root->GetTransform()->SetLocalScale(_dataSet.Scale);
    _root->Get<CanvasGroup>()->Opacity = 1;
    Offset2D = _dataSet.Offset;
    if (_dataSet.Type != FlyTextData::TextType::Normal)
        co_yield Seconds{0.25f};
    UpdatePosition();
    if (const Handle<ClipPlayer> player = _look->Get<ClipPlayer>())
    {
        _look->SetActive(true);
        player->IgnoresTimeScale = true;
        co_yield UIUtil::WaitForPlayAnimation(player, "Default");
    }
    Finish();
}

void FlyText::EachFrame()
{
    // Ends a text whose root is hidden, so the fight doesn't wait for it. Finish clears _hold,
    // which keeps this from repeating each frame.
    if (_hold && !_root->IsActiveInTree())
        Finish();
}

void FlyText::WhenDisabled()
{
    CharacterUi::WhenDisabled();
    Finish();
}

void FlyText::Finish()
{
    _hold.reset();
    // The member is emptied before the call, because the callback may switch this object off and
    // so lead back here through WhenDisabled; the second pass then finds nothing to report.
    std::exchange(_finishAction, {})();
}

} // namespace App
