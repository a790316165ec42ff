/*
 * Puts a navigator on the screen: a body loaded for the person in the master record, and a balloon
 * with name, text and voice. Initialize picks the record, and SetMessage later searches its talk
 * rows. A body asked for before WhenCreated waits until then. Short lines run in _message, which
 * EachFrame advances, while the WaitForPlayAnimation routines are handed to the caller to run.
 * Both ways drive the same balloon clips and the same text.
 */
#include "art/living/CommonNavigateCharacter.hpp"

#include "audio/AudioManager.hpp"
#include "data/master/MasterdataAccessor.hpp"
#include "records/master/audio.hpp"
#include "records/master/chara.hpp"
#include "records/master/model.hpp"
#include "ui/UIUtil.hpp"

namespace App
{

HOVRA_COMPONENT(CommonNavigateCharacter)

using TalkType = MstNavigatorTalkTypeEnum;
using UIUtil::Restart;

void CommonNavigateCharacter::Bind(SceneFields& fields)
{
    fields.Bind(NAMED(_nullSpineChara, _charaAnimation, _messageAnimation, _nullMessage, _speakerText, _messageText));
}

void CommonNavigateCharacter::WhenCreated()
{
    _awaken = true;
    // A balloon that DispMessage has not yet touched starts at scale zero, which IsMessageOpen
    // reads as closed.
    if (!_callDispMessage)
        _nullMessage->GetTransform()->SetLocalScale({});
    if (std::exchange(_needLoad, false))
        LoadBody();
}

void CommonNavigateCharacter::WhenDestroyed() { _loadInfo.Unload(); }

void CommonNavigateCharacter::Initialize(MstNavigatorTypeEnum type, SpineManager::Type spine)
{
    const auto navigator =
        Master().Get<MstNavigatorRecord>().Find([type](const auto& row) { return row.NavigatorType == type; });
    Initialize(navigator, spine);
}

void CommonNavigateCharacter::Initialize(const Ref<const MstNavigatorRecord>& navigator, SpineManager::Type spine)
{
    _spineType = spine;
    _currentNavigatorRecord = navigator;
    _isInit = false;
    const auto chara = navigator ? Master().Get<MstCharaRecord>().Get(navigator->CharaId) : nullptr;
    // With no navigator CharaId keeps its earlier value.
    if (navigator)
        CharaId = navigator->CharaId;
    UIUtil::SetDisplay(_nullSpineChara, bool(navigator));
    UIUtil::SetDisplay(_nullMessage, bool(navigator));
    UIUtil::SetText(_speakerText, chara ? chara->DisplayName : Text::Empty());
    // Nobody to load counts as finished, or IsReady would wait for a body that is never asked for.
    if (!chara || chara->Id <= 0)
        _isInit = true;
    else if (_awaken)
        LoadBody();
    else
        _needLoad = true;
    // This also sets _callDispMessage, so a later WhenCreated leaves the scale of the balloon
    // alone.
    if (_isDispMessage && navigator)
        DispMessage(true);
}

bool CommonNavigateCharacter::IsReady() const
{
    // LoadInfo::IsDone is true of an empty list, so the list must hold something before its answer
    // counts.
    return _awaken && (_isInit || (!_loadInfo.LoadRequests.empty() && _loadInfo.IsDone()));
}

void CommonNavigateCharacter::LoadBody()
{
    if (_spineObj)
        _spineObj->Destroy();
    _loadInfo.Cancel();
    const auto chara = Master().Get<MstCharaRecord>().Get(CharaId);
    SpineManager::LoadSpineBySpineId(
        chara->DefaultSpineId, _spineType, _loadInfo, {this, &CommonNavigateCharacter::OnBodyLoaded});
}

void CommonNavigateCharacter::OnBodyLoaded(SpineManager::Load load)
{
    // Set before the result is looked at, so a failed load also ends the waiting, only without a
    // body.
    _isInit = true;
    if (!load || !load->Result())
        return;
    _spineObj = Instantiate(load->Result(), _nullSpineChara);
    _spineCharaAnimation = _spineObj->Get<SpineCharaAnimation>();
}

// ---- the balloon

void CommonNavigateCharacter::DispMessage(bool isDisp)
{
    // Hiding sets the scale to zero at once, while showing leaves the scale as it is.
    // PlayMessageAnimation and GoAndSay check _isDispMessage before they touch the balloon.
    _callDispMessage = true;
    _isDispMessage = isDisp;
    UIUtil::SetDisplay(_nullMessage, isDisp);
    if (!isDisp)
        _nullMessage->GetTransform()->SetLocalScale({});
}

Ref<IAudioStatus> CommonNavigateCharacter::SetMessage(TalkType type)
{
    if (!_currentNavigatorRecord)
        return nullptr;
    // The first row with this condition wins. When none matches, the old text stays and null comes
    // back.
    for (const auto& talk : Master().Get<MstNavigatorTalkRecord>().Each(_currentNavigatorRecord->TalkId))
        if (talk.CondType == type)
        {
            // Only the face needs the body; text and voice come even while it is still loading.
            if (_spineCharaAnimation)
                PlayFace(talk);
            UIUtil::SetText(_messageText, talk.Message);
            return talk.VoiceId > 0 ? AudioManager::PlayVoice(MstAudioVoiceCategoryEnum::Chara, talk.VoiceId) : nullptr;
        }
    return nullptr;
}

void CommonNavigateCharacter::PlayFace(const MstNavigatorTalkRecord& talk)
{
    // The exchange stores the new body id while it compares it with the last one, so a body motion
    // that goes on is not started again. With the ids 5, 5 and 7 the first and third lines call
    // Play, and the second changes the face alone.
    if (std::exchange(_preBodyAnimationId, talk.BodyAnimationId) != talk.BodyAnimationId)
    {
        _spineCharaAnimation->Play(talk.BodyAnimationId, talk.FaceAnimationId, true);
        return;
    }
    const auto face = Master().Get<MstSpineFaceAnimationNameRecord>().Get(talk.FaceAnimationId);
    _spineCharaAnimation->PlayFaceAnim(face ? face->FaceType : MstDramaCharaFaceTypeEnum::Default);
}

void CommonNavigateCharacter::PlayMessageAnimation(const std::string& stateName, TalkType type, bool isAutoClose)
{
    if (_isDispMessage)
        _message.Start(Say(stateName, type, isAutoClose));
}

// The name is taken by value, since the routine runs on after the caller's string may be gone. An
// open balloon is closed with "Out" before the new clip starts, unless "Out" itself is what was
// asked for.
Routine CommonNavigateCharacter::Say(std::string stateName, TalkType type, bool isAutoClose)
{
    constexpr float ReadingSeconds = 4;
    SetMessageEmpty();
    if (stateName != "Out" && IsMessageOpen())
        co_yield UIUtil::WaitForPlayAnimation(_messageAnimation, "Out");
    Restart(_messageAnimation, stateName);
    // Invalid leaves before the wait below, so a clip that keeps the balloon closed cannot hold
    // the routine up.
    if (type == TalkType::Invalid)
        co_return;
    while (!IsMessageOpen())
        co_yield Frame();
    const auto voice = SetMessage(type);
    if (!isAutoClose)
        co_return;
    while (voice && voice->Status() != PlayStatus::Removed)
        co_yield Frame();
    // A spoken line stays one second after its voice is removed, a silent one four seconds in all:
    // a voice of 3 seconds keeps the balloon for about 4.
    co_yield Seconds{voice ? 1.0f : ReadingSeconds};
    co_yield UIUtil::WaitForPlayAnimation(_messageAnimation, "Out");
}

bool CommonNavigateCharacter::IsPlayingMessageAnimation(const std::string& stateName) const
{
    const auto* state = _messageAnimation ? _messageAnimation->Find(stateName) : nullptr;
    return state && state->IsPlaying;
}

bool CommonNavigateCharacter::IsMessageOpen() const
{
    const Vector3 scale = _nullMessage ? _nullMessage->GetTransform()->LocalScale() : Vector3();
    // One axis above zero is enough, so a balloon counts as open from the first frame in which its
    // clip makes it grow.
    return scale.X > 0 || scale.Y > 0;
}

void CommonNavigateCharacter::SetMessageEmpty() { UIUtil::SetText(_messageText, ""); }

// ---- where they stand

void CommonNavigateCharacter::PlayAnimation(const std::string& stateName)
{
    UIUtil::StopSafe(_charaAnimation);
    UIUtil::PlaySafe(_charaAnimation, stateName);
}

Routine CommonNavigateCharacter::WaitForPlayAnimation(std::string stateName)
{
    // There is no co_yield in here, so the running clip stops at the call itself and not when the
    // returned routine is first advanced.
    UIUtil::StopSafe(_charaAnimation);
    return UIUtil::WaitForPlayAnimation(_charaAnimation, std::move(stateName));
}

Routine CommonNavigateCharacter::OpenMessage()
{
    // Emptied first, so that the last line is not seen in the balloon while it grows.
    SetMessageEmpty();
    Restart(_messageAnimation, "Default");
    while (!IsMessageOpen())
        co_yield Frame();
}

// The person walks first and speaks on arrival. The end of the "Default" clip is waited for, but
// not the voice, which may go on into the loops.
Routine CommonNavigateCharacter::GoAndSay(TalkType type)
{
    co_yield WaitForPlayAnimation("Pos01ToPos02");
    if (!_isDispMessage)
        co_return PlayAnimation("Pos02Loop");
    co_yield OpenMessage();
    SetMessage(type);
    co_yield UIUtil::WaitForNormalizedTime(_messageAnimation, "Default");
    PlayAnimation("Pos02Loop");
    UIUtil::PlaySafe(_messageAnimation, "Loop");
}

Routine CommonNavigateCharacter::WaitForPlayAnimation(CharaAnimationState state)
{
    using enum CharaAnimationState;
    switch (state)
    {
    case Default:
        co_yield WaitForPlayAnimation("Default");
        co_yield UIUtil::WaitForPlayAnimation(_messageAnimation, "Default");
        SetMessage(TalkType::Top);
        PlayAnimation("Pos01Loop");
        UIUtil::PlaySafe(_messageAnimation, "Loop");
        break;
    case Pos01Out:
    case Pos02Out:
        // Not waited for, so the balloon closes while the person leaves. The clip of the person
        // has the name that ENUM_MEMBERS gives the state, so the two must stay the same.
        Restart(_messageAnimation, "Out");
        co_yield WaitForPlayAnimation(std::string(NameOf(state)));
        break;
    case Pos01ToPos02Upgrade: co_yield GoAndSay(TalkType::Upgrade); break;
    case Pos01ToPos02LimitBreak: co_yield GoAndSay(TalkType::LimitBreak); break;
    case Pos01ToPos02Dismantle: co_yield GoAndSay(TalkType::Dismantle); break;
    case Pos01ToPos02MagicStoneGenerate: co_yield GoAndSay(TalkType::MagicStoneGenerateTop); break;
    case Pos01ToPos02MagicStoneRecycle: co_yield GoAndSay(TalkType::MagicStoneRecycleTop); break;
    case Pos01ToPos02EquipMagicStone: co_yield GoAndSay(TalkType::EquipMagicStoneTop); break;
    case Pos01ToPos02:
        co_yield WaitForPlayAnimation("Pos01ToPos02");
        PlayAnimation("Pos02Loop");
        break;
    case Pos02To01:
        co_yield WaitForPlayAnimation("Pos02To01");
        // No SetMessage here: the balloon comes back with the text that it last held.
        Restart(_messageAnimation, "Default");
        PlayAnimation("Pos01Loop");
        break;
    // The person does not walk here but goes on in "Pos02Loop"; only the balloon closes and opens
    // again with another line.
    case Pos02To01TransDismantle:
        co_yield UIUtil::WaitForPlayAnimation(_messageAnimation, "Out");
        co_yield OpenMessage();
        SetMessage(TalkType::Dismantle);
        PlayAnimation("Pos02Loop");
        break;
    // These states play nothing and end without the extra frame below.
    case Pos01Loop:
    case Pos02In:
    case Pos02Loop:
    case Pos02LimitBreak: co_return;
    }
    co_yield Frame();
}

} // namespace App
