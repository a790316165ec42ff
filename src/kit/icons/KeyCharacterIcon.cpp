/*
 * Shows a character's face and runs its animation, either with an entrance or straight in the
 * loop.
 */
#include "kit/icons/KeyCharacterIcon.hpp"

#include "ui/UIUtil.hpp"

namespace App
{

HOVRA_COMPONENT(KeyCharacterIcon)

void KeyCharacterIcon::WhenCreated()
{
    // Setup may have come before creation, and its face must then stay.
    if (!_charaId)
        UIUtil::SetDisplay(_iconChara, false);
}

void KeyCharacterIcon::Setup(const Handle<SceneObject>& parent, int64_t charaId, bool playIn)
{
    UIUtil::SetDisplay(_iconChara, charaId >= 1);
    if (charaId < 1)
        return;
    _charaId = charaId;
    _iconChara->InitializeByCharaId(parent, charaId);
    if (playIn)
    {
        UIUtil::Restart(_anim, "Default");
        // Queued behind the entrance, so that the loop begins only when that has ended. Without
        // playIn, a running animation is left alone and doesn't jump back.
        UIUtil::PlaySafeQueued(_anim, "Loop", ClipPlayer::QueueMode::CompleteOthers);
    }
    else if (_anim && !_anim->IsPlaying())
        UIUtil::Restart(_anim, "Loop");
}

} // namespace App
