/*
 * Shows messages, switches the UI, plays sounds and drives screen effects and cameras for the
 * map's script. StartEvent sets the effect going and either ends the event or leaves it open until
 * UpdateEvent finds that the effect is over. For sound effects and voices SoundEvent holds this
 * flow and the kinds only supply Play; background music goes its own way and does not wait. A
 * missing menu or clip player means the effect is left out, and the script goes on.
 */
#include "dungeon/events/kinds/SightAndSoundEvents.hpp"

#include "audio/AudioManager.hpp"
#include "core/Message.hpp"
#include "data/master/MasterdataAccessor.hpp"
#include "dungeon/core/FieldEvents.hpp"
#include "dungeon/core/FieldMenus.hpp"
#include "dungeon/core/FieldRun.hpp"
#include "dungeon/core/FieldViews.hpp"
#include "dungeon/Dungeon.hpp"
#include "dungeon/hud/DungeonAutoMessageList.hpp"
#include "engine/Clock.hpp"
#include "records/master/chara.hpp"
#include "records/master/message_ids.hpp"
#include "ui/UIUtil.hpp"

namespace App
{

// ---- signs

void EventRT_Message::Bind(SceneFields& fields)
{
    EventRT_Base::Bind(fields);
    fields.Bind(NAMED(_messageId));
    fields.BindOptional(NAMED(_targetCharaId));
}

void EventRT_Message::StartEvent()
{
    EventRT_Base::StartEvent();
    const MasterdataAccessor& master = Master();
    const auto message = MstMessageTypeEnum(_messageId);
    const auto menus = Dungeon<FieldMenus>();
    // An id that is not above 0, or for which the enum has no name, is dropped before any text is
    // looked up.
    if (auto* list = menus ? menus->GetAutoMessage() : nullptr; list && _messageId > 0 && !NameOf(message).empty())
    {
        const auto chara = master.Get<MstCharaRecord>().Get(_targetCharaId);
        // An unknown character fills the gap with an empty name; the message itself is still
        // shown.
        const std::string text = _targetCharaId > 0
            ? Message::Get(message, {chara ? std::string(chara->DisplayName) : std::string()})
            : Message::Get(message);
        if (!text.empty())
            list->ShowMessageNormal(text);
    }
    End();
}

void EventRT_UICtrl::Bind(SceneFields& fields)
{
    EventRT_Base::Bind(fields);
    fields.Bind(NAMED(_uiDisp));
}

void EventRT_UICtrl::StartEvent()
{
    EventRT_Base::StartEvent();
    if (const auto run = Dungeon<FieldRun>())
        run->SetDisplay(FieldRun::DisplayFlag::UI, _uiDisp);
    End();
}

// ---- sounds

void SoundEvent::Bind(SceneFields& fields)
{
    EventRT_Base::Bind(fields);
    fields.Bind(NAMED(PlayId));
    fields.BindOptional(NAMED(_wait));
}

void SoundEvent::StartEvent()
{
    EventRT_Base::StartEvent();
    // A repeated run may find its last sound still playing. It has to be stopped now, because
    // _status is about to be overwritten and is the event's only hold on it.
    if (_status)
        _status->Stop();
    _status = Play();
    // Without a status UpdateEvent could never see the sound removed, so waiting for it would
    // never end.
    if (!_wait || !_status)
        End();
}

void SoundEvent::UpdateEvent()
{
    if (_status && _status->Status() == PlayStatus::Removed)
        End();
}

Ref<IAudioStatus> EventRT_PlaySe::Play() const { return AudioManager::PlaySe(PlayId); }

void EventRT_PlayVoice::Bind(SceneFields& fields)
{
    SoundEvent::Bind(fields);
    fields.Bind(NAMED(VoiceCategory));
}

Ref<IAudioStatus> EventRT_PlayVoice::Play() const
{
    return AudioManager::PlayVoice(MstAudioVoiceCategoryEnum(VoiceCategory), PlayId);
}

void EventRT_PlayBgm::Bind(SceneFields& fields)
{
    EventRT_Base::Bind(fields);
    fields.Bind(NAMED(PlayId));
    fields.BindOptional(NAMED(_fadeTime));
}

void EventRT_PlayBgm::StartEvent()
{
    EventRT_Base::StartEvent();
    // A fade time of 0 or less changes the music without a cross-fade.
    if (_fadeTime > 0)
        AudioManager::CrossFadeBgm(PlayId, _fadeTime);
    else
        AudioManager::PlayBgm(PlayId);
    AudioManager::SaveBundleBgmPlayInfo();
    End();
}

// ---- views

void EventRT_PostEffect::Bind(SceneFields& fields)
{
    EventRT_Base::Bind(fields);
    fields.Bind(NAMED(_postEffectGuid, _isIn));
}

void EventRT_PostEffect::StartEvent()
{
    EventRT_Base::StartEvent();
    const auto events = Dungeon<FieldEvents>();
    const SceneObject* volume = events ? events->GetPostProcessVolumes(_postEffectGuid) : nullptr;
    if (volume)
        _player = volume->Get<ClipPlayer>();
    UIUtil::PlaySafe(_player, _isIn ? "Default" : "Out");
    // Only the way in stays open, for UpdateEvent to follow it with the loop. The way out ends
    // here while "Out" is still playing, and without a player there is no clip to wait for.
    if (!_player || !_isIn)
        End();
}

void EventRT_PostEffect::UpdateEvent()
{
    // The test of IsEnd keeps an update that comes after the end from starting "Loop" again.
    if (IsEnd() || !UIUtil::IsFinishedNormalizedTime(_player, "Default"))
        return;
    UIUtil::PlaySafe(_player, "Loop");
    End();
}

void EventRT_ChangeCamera::Bind(SceneFields& fields)
{
    EventRT_Base::Bind(fields);
    fields.Bind(NAMED(_cameraGuid));
    fields.BindOptional(NAMED(_changeTime, _isWaitTime));
}

void EventRT_ChangeCamera::StartEvent()
{
    EventRT_Base::StartEvent();
    _elapsed = 0;
    const auto events = Dungeon<FieldEvents>();
    const auto views = Dungeon<FieldViews>();
    const auto* view = events ? events->GetVirtualCamera(_cameraGuid) : nullptr;
    if (auto* camera = views && view ? views->GetDungeonCamera() : nullptr)
    {
        // A negative _changeTime leaves the camera's blend time alone. That is why the wait below
        // is taken from the camera and not from _changeTime, and only after the new time has been
        // set.
        if (_changeTime >= 0)
            camera->SetBlendTime(_changeTime);
        _waitTime = camera->GetDefaultBlendTime();
        camera->ChangeVcam(view->Vcam);
    }
    if (!_isWaitTime)
        End();
}

void EventRT_ChangeCamera::UpdateEvent()
{
    _elapsed += Clock::DeltaTime();
    // If a first run finds no camera, _waitTime is still 0 and a waiting event ends in its first
    // update.
    if (_elapsed >= _waitTime)
        End();
}

} // namespace App
