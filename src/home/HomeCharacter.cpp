/*
 * Brings in one of the invited styles at a time, with figure, background and spoken lines, on a
 * single state machine. Initialize picks the style; a changed image sends the machine to Wait,
 * which loads everything and gathers the lines, and then to Hide, or straight into speech after a
 * swipe. Speech runs through VoiceLoad, In, Loop and Out back to Hide. Callers of Initialize wait
 * for IsReady, which needs both finished loading and the state Hide.
 */
#include "home/HomeCharacter.hpp"

#include "assets/AssetManager.hpp"
#include "audio/AudioManager.hpp"
#include "core/util/StringDefine.hpp"
#include "data/queries/chara/MstCharaRecordExtensions.hpp"
#include "data/queries/home/MstHomeTalkRecordExtensions.hpp"
#include "data/queries/style/MstPlayerStyleRecordExtensions.hpp"
#include "data/rules/common/FieldOf.hpp"
#include "data/user/UserDataExtensions.hpp"
#include "home/HomeTalk.hpp"
#include "hub/home/HomeState.hpp"
#include "hub/item/Belongings.hpp"
#include "hub/session/TemporaryData.hpp"
#include "records/master/audio.hpp"
#include "records/master/player_style.hpp"
#include "records/master/tutorial.hpp"
#include "records/user/chara.hpp"
#include "ui/UIUtil.hpp"

namespace App
{

HOVRA_COMPONENT(HomeCharacter)

std::vector<int64_t> HomeCharacter::GetHomeStyleIdList() const
{
    const HomeState::HomeStyleSet set = Hub<HomeState>()->GetHomeStyleSet();
    // Until the prologue is finished only position 1 counts, so the list has one entry and
    // ChangeStyle, which needs two, does nothing.
    if (!IsPrologueFinish(&Hub()->User()))
        return {FieldOf(set.Get(1), &PlayerStyleData::StyleId)};
    std::vector<int64_t> ids;
    for (const auto& [position, style] : set.PosTable)
        ids.push_back(style->StyleId);
    return ids;
}

void HomeCharacter::Bind(SceneFields& fields)
{
    fields.Bind(NAMED(_spineCharaRoot, _charaTouchBlock, _styleNameText, _charaTalkText, _messageAnimation));
}

void HomeCharacter::WhenCreated()
{
    _stateMachine.Register(State::Wait, {this, &HomeCharacter::UpdateWait});
    _stateMachine.Register(State::VoiceLoad, {this, &HomeCharacter::UpdateVoiceLoad});
    _stateMachine.Register(State::In, {this, &HomeCharacter::UpdateIn});
    _stateMachine.Register(State::Loop, {this, &HomeCharacter::UpdateLoop});
    _stateMachine.Register(State::Out, {this, &HomeCharacter::UpdateOut});
    // Hide has no routine: it puts the balloon away and stays until a tap, a greeting or another
    // style asks for a new state.
    _stateMachine.RegisterActions(State::Hide, {this, [this] { UIUtil::SetDisplay(_messageAnimation, false); }}, {});
    UIUtil::SetDisplay(_messageAnimation, false);
    UIUtil::AddListener(_charaTouchBlock,
        {this, [this]
            {
                // This relies on the order of the enum: Init and Wait come first, so taps are
                // ignored until loading is over.
                if (_spineObj && _stateMachine.Current() > State::Wait)
                    PlayVoice(true);
            }});
    _styleIdx = Hub<TemporaryData>()->ClientTemporaryData.LastHomeTalkStyleIndex;
}

void HomeCharacter::WhenDestroyed()
{
    _loadInfo.Unload();
    if (_backgroundLoadState)
        _backgroundLoadState->Unload();
}

void HomeCharacter::StopVoice() { AudioManager::StopVoiceAll(0.5f); }

// ---- who

void HomeCharacter::Initialize()
{
    _styleIds = GetHomeStyleIdList();
    const int count = int(_styleIds.size());
    if (count > 0)
    {
        // The index may stem from an earlier visit with a longer list, so one out of range starts
        // again at the first.
        if (_styleIdx < 0 || _styleIdx >= count)
            _styleIdx = 0;
        // Only the stored index moves on, for the next time this component is created. With three
        // styles and index 2 it becomes (2 + 1) % 3 = 0, while _styleIdx stays 2 for now.
        Hub<TemporaryData>()->ClientTemporaryData.LastHomeTalkStyleIndex = GetNextVisitor(_styleIdx, count);
        _dispStyleId = _styleIds[size_t(_styleIdx)];
        const int64_t imageId = FieldOf(GetStyleData(&Hub()->User(), _dispStyleId), &PlayerStyleData::ImageId);
        // The new id is stored and compared with the old one in one step. Only a different image
        // has to be loaded; otherwise the figure stays and the state goes to Hide.
        if (std::exchange(_imageId, imageId) != imageId)
        {
            _isLoaded = false;
            _stateMachine.Next(State::Wait);
            return;
        }
    }
    _isLoaded = true;
    _stateMachine.Next(State::Hide);
}

void HomeCharacter::ChangeStyle(int way)
{
    const int count = int(_styleIds.size());
    // A swipe is dropped while somebody is loading or the balloon is opening or closing.
    if (count < 2 || (!_stateMachine.IsState(State::Loop) && !_stateMachine.IsState(State::Hide)))
        return;
    // Adding count keeps the sum from going negative: at index 0 of 3, going back gives (0 - 1 +
    // 3) % 3 = 2.
    _styleIdx = (_styleIdx + way + count) % count;
    AudioManager::PlaySe(Pellor::SystemSe::Cue::Se_Swipe);
    _forcePlayVoice = true;
    Initialize();
}

Routine HomeCharacter::UpdateWait()
{
    UIUtil::SetDisplay(_messageAnimation, false);
    SetName();
    RequestLoadSpine();
    // The figure loads alongside the background. The lines can only be gathered after the
    // background, because they are chosen by its record.
    co_yield LoadBackground();
    CacheTalkMessageList();
    co_yield SpineManager::WaitForLoading(_loadInfo);
    _isLoaded = true;
    if (std::exchange(_forcePlayVoice, false))
        PlayVoice(false);
    else
        _stateMachine.Next(State::Hide);
}

void HomeCharacter::SetName()
{
    const auto& master = Master();
    if (const auto chara = GetChara(master, _dispStyleId))
        _styleNameText->Text = GetDisplayName(chara);
}

void HomeCharacter::RequestLoadSpine()
{
    _loadInfo.Cancel();
    if (_spineObj)
        _spineObj->Destroy();
    SpineManager::LoadSpineByImageId(
        _imageId, SpineManager::Type::Large, _loadInfo, {this, &HomeCharacter::OnSpineLoaded});
}

void HomeCharacter::OnSpineLoaded(SpineManager::Load load)
{
    // A failed load ends here without a figure, which is why later steps test
    // _spineCharaAnimation.
    if (!load || !load->Result())
        return;
    _spineObj = Instantiate(load->Result(), _spineCharaRoot);
    _spineCharaAnimation = _spineObj->Get<SpineCharaAnimation>();
}

Routine HomeCharacter::LoadBackground()
{
    const auto& master = Master();
    Ref<const MstHomeBackgroundRecord> background;
    // This branch leaves _backgroundRecord alone; while that is empty, CacheTalkMessageList finds
    // no lines.
    if (!IsPrologueFinish(&Hub()->User()))
    {
        const auto prologue =
            master.Get<MstPrologueSettingRecord>().Find([](const auto& setting) { return setting.HomeBackground > 0; });
        background = prologue ? master.Get<MstHomeBackgroundRecord>().Get(prologue->HomeBackground) : nullptr;
    }
    else
    {
        const auto style = master.Get<MstPlayerStyleRecord>().Get(_dispStyleId);
        if (!style || style->HomeBackgroundSetId < 1)
            co_return;
        background = GetHomeBackgroundRecord(style);
        const auto id = &MstHomeBackgroundRecord::Id;
        // The same background as before is neither loaded nor set again.
        if (FieldOf(std::exchange(_backgroundRecord, background), id) == FieldOf(background, id))
            co_return;
    }
    if (!background)
        co_return;
    const auto load = AssetManager::Instance()->Load<Template>("2D/Home/Prefab/" + background->PrefabPath);
    co_yield load;
    if (!load->IsError())
        OnSetBackgroundObj(load->Result());
    // The old load is let go only after the new view has been handed over.
    if (const auto before = std::exchange(_backgroundLoadState, load))
        before->Unload();
}

// ---- what they say

void HomeCharacter::CacheTalkMessageList()
{
    _condMatchTalkRecordList.clear();
    const auto style = Master().Get<MstPlayerStyleRecord>().Get(_dispStyleId);
    if (_backgroundRecord && style && style->HomeTalkId > 0)
        _condMatchTalkRecordList = GetCondMatchRecords(style->HomeTalkId, _dispStyleId, _backgroundRecord->Id);
    // The last line counts as the one said last until SetTalkAndFace stores the priority of a real
    // one.
    _talkPriority = _condMatchTalkRecordList.empty() ? 0 : _condMatchTalkRecordList.back()->Priority;
}

void HomeCharacter::PlayVoice(bool isTap)
{
    if (isTap && _styleIds.size() > 1)
        OnDispArrow();
    SetTalkAndFace(isTap);
}

void HomeCharacter::SetTalkAndFace(bool isTap)
{
    if (_condMatchTalkRecordList.empty())
    {
        _stateMachine.Next(State::Hide);
        return;
    }
    if (const auto talk = GetNextTalk(_condMatchTalkRecordList, _talkPriority, isTap))
    {
        _talkPriority = talk->Priority;
        if (_spineCharaAnimation)
            Say(*talk);
    }
    // A tap with the balloon already open changes the line in place. A greeting, or a tap in
    // another state, opens it with In.
    const bool isOpen = _stateMachine.IsState(State::In) || _stateMachine.IsState(State::Loop);
    _nextState = isTap && isOpen ? State::Loop : State::In;
    _stateMachine.Next(State::VoiceLoad);
}

void HomeCharacter::Say(const MstHomeTalkRecord& talk)
{
    _spineCharaAnimation->Play(talk.BodyAnimationId, talk.FaceAnimationId, false);
    // Without a voice this stays null, so HasVoice is false and the silent line gets its longer
    // time in UpdateLoop.
    _voiceStatus = nullptr;
    if (talk.VoiceId > 0)
    {
        AudioManager::StopVoiceAll();
        _voiceStatus = AudioManager::PlayVoice(MstAudioVoiceCategoryEnum::Style, talk.VoiceId);
    }
    _charaTalkText->Text = StringDefine::ReplaceHeroName(talk.Message, Hub<Belongings>()->GetHeroName());
}

Routine HomeCharacter::UpdateVoiceLoad()
{
    // The balloon waits until the voice is prepared, so that text and sound start together.
    while (_voiceStatus && _voiceStatus->Status() == PlayStatus::Prep)
        co_yield Frame();
    _stateMachine.Next(_nextState);
}

Routine HomeCharacter::UpdateIn()
{
    UIUtil::SetDisplay(_messageAnimation, true);
    co_yield UIUtil::WaitForPlayAnimation(_messageAnimation, "Default");
    _stateMachine.Next(State::Loop);
}

Routine HomeCharacter::UpdateLoop()
{
    UIUtil::SetDisplay(_messageAnimation, true);
    UIUtil::PlaySafe(_messageAnimation, "Loop");
    // Taken before the wait, since HasVoice is false afterwards. A voiced line stays until its
    // voice is removed plus 1 second, a silent one 3 seconds.
    const float afterwards = HasVoice() ? 1 : 3; // seconds, to read the rest
    while (HasVoice())
        co_yield Frame();
    co_yield Seconds{afterwards};
    _stateMachine.Next(State::Out);
}

Routine HomeCharacter::UpdateOut()
{
    if (_spineCharaAnimation)
        _spineCharaAnimation->PlayFaceAnim(MstDramaCharaFaceTypeEnum::Default);
    co_yield UIUtil::WaitForPlayAnimation(_messageAnimation, "Out");
    _stateMachine.Next(State::Hide);
}

void HomeCharacter::ForceClose()
{
    if (_stateMachine.IsState(State::In) || _stateMachine.IsState(State::Loop))
        _stateMachine.Next(State::Out);
}

} // namespace App
