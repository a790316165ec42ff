#include "art/living/CharaInfoSpine.hpp"

#include "audio/AudioManager.hpp"
#include "core/util/Lottery.hpp"
#include "data/queries/home/MstHomeTalkRecordExtensions.hpp"
#include "data/queries/style/MstPlayerStyleRecordExtensions.hpp"
#include "records/master/audio.hpp"
#include "records/master/home.hpp"
#include "records/master/model.hpp"
#include "records/master/player_style.hpp"
#include "records/user/chara.hpp"
#include "ui/UIUtil.hpp"

#include <algorithm>

namespace App
{

HOVRA_COMPONENT(CharaInfoSpine)

using FaceType = MstDramaCharaFaceTypeEnum;

void CharaInfoSpine::Bind(SceneFields& fields)
{
    fields.Bind(NAMED(_spineCharaRoot, _wholeImage, _wholeImageRoot));
    fields.BindOptional(NAMED(_isRecollection));
}

void CharaInfoSpine::WhenCreated()
{
    _stateMachine.Register(State::Init, {this, &CharaInfoSpine::UpdateInit});
    _stateMachine.Register(State::Load, {this, &CharaInfoSpine::UpdateLoad});
    _stateMachine.Register(State::Wait, {});
    _stateMachine.Register(State::Prepare, {this, &CharaInfoSpine::UpdatePrepare});
    _stateMachine.Register(State::Loop, {this, &CharaInfoSpine::UpdateLoop});
    _stateMachine.Register(State::Reset, {this, &CharaInfoSpine::UpdateReset});
    _awaken = true;
    if (const auto styleId = std::exchange(_reserveStyleId, std::nullopt))
        LoadStyle(*styleId);
    if (const auto imageId = std::exchange(_reserveImageId, std::nullopt))
        SetSpineBody(*imageId);
}

void CharaInfoSpine::WhenDestroyed()
{
    _loadInfo.Unload();
    _wholeImageLoadInfo.Unload();
}

void CharaInfoSpine::Initialize(const Ref<PlayerStyleData>& style, SpineManager::Type type)
{
    _stateMachine.Next(State::Init);
    _styleData = style;
    _spineType = type;
    if (!style)
        return;
    _talkIndex = -1;
    _talks.clear();
    if (_isRecollection)
        CollectVoices();
    else
        CollectTalks();
    if (!_awaken)
    {
        _reserveStyleId = style->StyleId;
        _reserveImageId = style->ImageId;
        return;
    }
    SetSpineBody(style->ImageId);
    LoadStyle(style->StyleId);
}

void CharaInfoSpine::CollectTalks()
{
    const auto style = Master().Get<MstPlayerStyleRecord>().Get(_styleData->StyleId);
    if (!style || style->HomeTalkId < 1)
        return;
    const int64_t background = FieldOf(GetHomeBackgroundRecord(style), &MstHomeBackgroundRecord::Id);
    for (const auto& talk : GetCondMatchRecords(style->HomeTalkId, style->Id, background))
        _talks.push_back({talk->VoiceId, talk->BodyAnimationId, talk->FaceAnimationId});
}

void CharaInfoSpine::CollectVoices()
{
    for (const auto& voice : Master().Get<MstAudioVoiceStyleRecord>())
        if (voice.StyleId == _styleData->StyleId)
            _talks.push_back({.VoiceId = voice.Id});
}

void CharaInfoSpine::SetSpineBody(int64_t imageId)
{
    if (_spineObj)
        _spineObj->Destroy();
    _loadInfo.Cancel();
    SpineManager::LoadSpineByImageId(imageId, _spineType, _loadInfo, {this, &CharaInfoSpine::OnSpineLoaded});
    _stateMachine.Next(State::Load);
}

void CharaInfoSpine::OnSpineLoaded(SpineManager::Load load)
{
    if (!load || !load->Result())
        return;
    _spineObj = Instantiate(load->Result(), _spineCharaRoot);
    _spineCharaAnimation = _spineObj->Get<SpineCharaAnimation>();
}

void CharaInfoSpine::LoadStyle(int64_t styleId)
{
    _wholeImageLoadInfo.Cancel();
    UIUtil::SetDisplay(_wholeImage, false);
    if (_isRecollection) // in what the player has chosen for them, whatever the figure wears
        SpriteManager::SetStyleWhole(_wholeImage, styleId, _wholeImageLoadInfo);
    else
        SpriteManager::SetStyleWhole(_wholeImage, styleId, _styleData ? _styleData->ImageId : 0, _wholeImageLoadInfo);
    _stateMachine.Next(State::Load);
}

void CharaInfoSpine::ChangeDispMode(bool isSpine)
{
    UIUtil::SetDisplay(_spineCharaRoot, isSpine);
    UIUtil::SetDisplay(_wholeImageRoot, !isSpine);
    const Mode before = std::exchange(_dispMode, isSpine ? Mode::Spine : Mode::Image);
    if (!isSpine || !_spineCharaAnimation)
        return;
    if (_stateMachine.IsState(State::Loop) && before == Mode::Image)
        _spineCharaAnimation->PlayFaceAnim(_nowFaceType);
    if (_stateMachine.IsState(State::Wait))
        _spineCharaAnimation->PlayFaceAnim(FaceType::Default);
}

void CharaInfoSpine::PlayVoice()
{
    if (IsCanPlayVoice())
        _stateMachine.Next(State::Prepare);
}

void CharaInfoSpine::Cancel()
{
    _loadInfo.Cancel();
    _wholeImageLoadInfo.Cancel();
    _stateMachine.Next(State::Init);
}

Routine CharaInfoSpine::UpdateInit()
{
    _stateMachine.Next(State::Wait);
    co_return;
}

Routine CharaInfoSpine::UpdateLoad()
{
    co_yield SpineManager::WaitForLoading(_loadInfo);
    if (_wholeImageLoadInfo.LoadState)
        co_yield _wholeImageLoadInfo.LoadState;
    _stateMachine.Next(State::Wait);
}

Routine CharaInfoSpine::UpdatePrepare()
{
    if (!_spineCharaAnimation || _talks.empty())
    {
        _stateMachine.Next(State::Wait);
        co_return;
    }
    const int count = int(_talks.size());
    _talkIndex = _isRecollection ? int(Lottery::Random(count)) : (_talkIndex + 1) % count;
    const Talk& talk = _talks[size_t(_talkIndex)];
    const auto face = Master().Get<MstSpineFaceAnimationNameRecord>().Get(talk.FaceAnimationId);
    _nowFaceType = face ? face->FaceType : FaceType::Default;
    if (_dispMode == Mode::Spine && !_isRecollection)
        _spineCharaAnimation->Play(talk.BodyAnimationId, talk.FaceAnimationId, false);
    AudioManager::StopVoiceAll();
    _voiceStatus = AudioManager::PlayVoice(MstAudioVoiceCategoryEnum::Style, talk.VoiceId);
    _stateMachine.Next(State::Loop);
}

Routine CharaInfoSpine::UpdateLoop()
{
    while (_voiceStatus && _voiceStatus->Status() != PlayStatus::Removed)
        co_yield Frame();
    if (_voiceStatus)
        co_yield Seconds{1};
    _stateMachine.Next(State::Reset);
}

Routine CharaInfoSpine::UpdateReset()
{
    if (_dispMode == Mode::Spine && _spineCharaAnimation)
        _spineCharaAnimation->PlayFaceAnim(FaceType::Default);
    _stateMachine.Next(State::Wait);
    co_return;
}

} // namespace App
