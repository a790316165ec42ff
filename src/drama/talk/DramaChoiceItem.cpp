/*
 * Plays the entrance, loop and exit of one answer and remembers whether it was tapped. Initialize
 * has to come before SetMessage and Show, because both work on the look that it chose. The button
 * takes taps from the end of Show to the start of Hide, and the tap decides which clip Hide plays.
 */
#include "drama/talk/DramaChoiceItem.hpp"

#include "audio/AudioManager.hpp"
#include "core/util/StringDefine.hpp"
#include "drama/player/DramaManager.hpp"
#include "ui/UIUtil.hpp"

namespace App
{

HOVRA_COMPONENT(DramaChoiceItem)

namespace
{

constexpr Colour NormalTextColor, ImportantTextColor = Colour::Of(0xeff17c);
constexpr float LeaveSeconds = 1 / 6.0f; // to grow out of its loop

} // namespace

void DramaChoiceItem::Bind(SceneFields& fields) { fields.Bind(NAMED(_normal, _important)); }

void DramaChoiceItem::OnAwake()
{
    Actor::OnAwake();
    // Both looks get the listener and start locked, whichever of them Initialize picks.
    for (const Look& look : {_normal, _important})
    {
        UIUtil::AddListener(look.Button, {this, &DramaChoiceItem::OnTap});
        UIUtil::SetButtonInteractable(look.Button, false);
    }
}

void DramaChoiceItem::Initialize(bool isImportant, bool isRead)
{
    _isImportant = isImportant;
    UIUtil::SetDisplay(_normal.Root, !isImportant);
    UIUtil::SetDisplay(_important.Root, isImportant);
    UIUtil::SetDisplay(Current().Read, isRead);
}

void DramaChoiceItem::SetMessage(const std::string& message)
{
    UIUtil::SetText(Current().Message, StringDefine::ReplaceHeroName(message, DramaManager::Instance()->GetHeroName()));
    UIUtil::SetColor(Current().Message, _isImportant ? ImportantTextColor : NormalTextColor);
}

void DramaChoiceItem::OnTap()
{
    // The exchange returns the old value, so a second tap makes no sound.
    if (!std::exchange(_isSelected, true))
        AudioManager::PlaySe(_isImportant ? SeMap::BundleCue::Se_Choices_Fix_02 : SeMap::BundleCue::Se_Choices_Fix_01);
}

Routine DramaChoiceItem::Show(float)
{
    co_yield UIUtil::WaitForPlayAnimation(Current().Animation, "In");
    // The side is read only after the entrance has played, so SetPosition must have been called by
    // then.
    UIUtil::PlaySafe(Current().Animation, _position == PositionType::Left ? "LoopL" : "LoopR");
    co_yield Frame{};
    UIUtil::SetButtonInteractable(Current().Button, true);
}

Routine DramaChoiceItem::Hide(float)
{
    UIUtil::SetButtonInteractable(Current().Button, false);
    const auto animation = Current().Animation;
    if (!animation)
        co_return;
    const char* const clip = _isSelected ? "Select" : "Out";
    animation->CrossFade(clip, LeaveSeconds);
    // The wait is the clip's own length; the cross-fade time isn't added to it.
    co_yield Seconds{UIUtil::GetAnimLength(animation, clip)};
}

} // namespace App
