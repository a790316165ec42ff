/*
 * Plays the page that follows a story: a routine runs from the first picture to the last tap and
 * then calls the owner back. In story mode the step and character icons are built, lit and, when
 * nothing is left to read, followed by a closing word. After that, or at once in awakening mode,
 * the opened panels of the ability board come one by one. The Setup... methods fill in texts and
 * start loading before anything shows, and the routines then wait and animate. Setting and
 * callback must be there before the component starts, because the routine reads them from its
 * first step.
 */
#include "bond/BondStoryResult.hpp"

#include "audio/AudioManager.hpp"
#include "core/Message.hpp"
#include "data/queries/ability/MstAbilityPanelRecordExtensions.hpp"
#include "data/queries/ability/MstAbilityRecordExtensions.hpp"
#include "data/queries/chara/MstCharaRecordExtensions.hpp"
#include "data/queries/map/MstWorldLayerRecordExtensions.hpp"
#include "data/queries/user/UserStyleDataExtensions.hpp"
#include "data/rules/common/FieldOf.hpp"
#include "data/user/UserDataExtensions.hpp"
#include "dialogs/NowLoading.hpp"
#include "engine/Clock.hpp"
#include "hub/drama/StoryProgress.hpp"
#include "hub/item/Belongings.hpp"
#include "records/master/ability.hpp"
#include "records/master/ability_panel.hpp"
#include "records/master/chara.hpp"
#include "records/master/drama.hpp"
#include "records/master/map.hpp"
#include "records/master/message_ids.hpp"
#include "sns/SnsManager.hpp"

#include <algorithm>

namespace App
{

HOVRA_COMPONENT(BondStoryResult)

namespace
{

// A scene that the user data don't hold counts as unread.
bool IsRead(int64_t dramaSceneId)
{
    const auto scene = GetDramaSceneData(&Hub()->User(), dramaSceneId);
    return scene && scene->CurStatus == DramaSceneData::Status::Read;
}

} // namespace

void BondStoryResult::Bind(SceneFields& fields)
{
    fields.Bind(NAMED(_charaRoot, _stepRoot, _needCharaRoot, _objComplete, _objMessage, _objAbility, _marks,
        _progressRoot, _awakeningRoot, _textMessage, _textStoryTitle, _textAbilityTitle, _textAbilityDetail,
        _textComplete, _completeText, _clearText, _imgStyle, _abilityIcon, _statusIcon, _tapScreen, _skipScreen,
        _flagBg, _captureBtn, _animProgress, _animAwakening, _animChara, _conditionIcon));
}

// Everything starts hidden, and each routine shows its own part when its turn comes, so nothing
// half filled is seen before that.
void BondStoryResult::WhenCreated()
{
    for (SceneObject* part : {_progressRoot, _awakeningRoot, _objComplete, _objMessage, _objAbility})
        UIUtil::SetDisplay(part, false);
    UIUtil::SetDisplay(_flagBg, false);
}

void BondStoryResult::Setup(Setting setting, Callback<void()> callback)
{
    _setting = std::move(setting);
    _callback = std::move(callback);
}

bool BondStoryResult::CheckComplete(const Setting& setting)
{
    // The index counts from 0, so with 5 steps the index 4 passes (4 + 1 >= 5) and 3 does not.
    // With no stories that need others, all_of is true for the empty list and the steps alone
    // decide.
    return setting.Mode == PlayMode::StoryResult && setting.StepCurrentIndex + 1 >= setting.StepMax
        && std::ranges::all_of(setting.NeedCharaDramas, &IsRead);
}

Routine BondStoryResult::Play()
{
    const bool isStory = _setting.Mode == PlayMode::StoryResult;
    bool isAwakening = false;
    if (isStory)
        SetupProgress();
    else
        isAwakening = CheckNextAbilityPanelData() && SetupAwakening();

    if (isStory || isAwakening)
    {
        co_yield WaitForPictures();
        UIUtil::SetDisplay(_progressRoot, isStory);
        co_yield ShowTitle();
        co_yield NowLoading::Instance()->HideAndWaitFinish();
    }
    if (isStory)
    {
        co_yield UpdateProgress();
        // Takes the first panel only after the story part has had its tap. Without one the story
        // page stays as it is until the loading screen covers it.
        isAwakening = CheckNextAbilityPanelData();
        if (isAwakening)
        {
            // The message goes first because both parts share its label, and SetupAwakening writes
            // a new text into it.
            UIUtil::SetDisplay(_objMessage, false);
            UIUtil::Restart(_animChara, "Out");
            co_yield UIUtil::WaitForPlayAnimation(_animProgress, "Out");
            UIUtil::SetDisplay(_progressRoot, false);
            isAwakening = SetupAwakening();
            co_yield Seconds{0.4f};
        }
    }
    // One round for each panel. The next one is fetched before the clip "Out", so the last panel
    // is not played out but stays until the loading screen covers it. A panel without a record
    // ends the loop, too.
    while (isAwakening)
    {
        co_yield UpdateAwakening();
        if (!CheckNextAbilityPanelData())
            break;
        UIUtil::Restart(_animChara, "Out");
        co_yield UIUtil::WaitForPlayAnimation(_animAwakening, "Out");
        UIUtil::SetDisplay(_objMessage, false);
        isAwakening = SetupAwakening();
    }
    co_yield NowLoading::Instance()->ShowAndWaitFinish();
    _callback();
}

Routine BondStoryResult::WaitForPictures()
{
    co_yield _portrait.WaitForLoad();
    const auto isThere = [](const auto& icon) { return icon->IsLoadFinished(); };
    // Waits at most about 5 seconds, counted down by the frame time. With no character icons
    // all_of is true at once and no frame is spent.
    for (float left = 5; left > 0 && !std::ranges::all_of(_charaIcons, isThere); left -= Clock::DeltaTime())
        co_yield Frame{}; // one that never comes is gone without
    UIUtil::SetDisplay(_needCharaRoot, false); // until its turn
}

// Needs _setting only, and returns when the flag's title has finished. Play takes the loading
// screen away after that.
Routine BondStoryResult::ShowTitle()
{
    const auto layer = Master().Get<MstWorldLayerRecord>().Get(_setting.WorldLayerId);
    const bool isStory = _setting.Mode == PlayMode::StoryResult;
    UIUtil::SetDisplay(_flagBg, true);
    _flagBg->SetTitle(
        Message::Get(isStory ? MstMessageTypeEnum::TitleBondStoryResult : MstMessageTypeEnum::TitleAbilityAwakening));
    _flagBg->SetLayerName(FieldOf(layer, &MstWorldLayerRecord::LayerName));
    _flagBg->SetLocateName(FieldOf(layer, &MstWorldLayerRecord::PlaceName));
    _flagBg->StartInTitle();
    if (isStory)
    {
        const auto scene = Master().Get<MstDramaSceneRecord>().Get(_setting.ClearDramaSceneId);
        UIUtil::SetText(_textStoryTitle, FieldOf(scene, &MstDramaSceneRecord::TitleName));
        _marks.Show(_setting.WorldLayerId, _setting.CharaId, _setting.ClearDramaSceneId);
    }
    co_yield _flagBg->WaitForTitle();
}

// ---- the stories

void BondStoryResult::SetupProgress()
{
    const auto chara = Master().Get<MstCharaRecord>().Get(_setting.CharaId);
    const auto& needed = _setting.NeedCharaDramas;
    // The place in this list decides how the whole page runs: if the story isn't found, the index
    // stays -1 and IsProgress() is true, so a step is lit and not a character.
    if (const auto found = std::ranges::find(needed, _setting.ClearDramaSceneId); found != needed.end())
        _readCharaDramaIndex = int(found - needed.begin());
    // Keeps the index on an icon that exists: with 5 steps, 7 becomes 4. With no steps at all it
    // becomes -1, which LightStep has to allow for.
    _setting.StepCurrentIndex = std::min(_setting.StepCurrentIndex, _setting.StepMax - 1);
    _portrait.LoadKneeUp(_setting.CharaId, MstDramaCharaFaceTypeEnum::Smile);
    UIUtil::SetDisplay(_progressRoot, true); // its icons load
    AddStepIcons();
    AddNeedCharaIcons();
    UIUtil::SetText(_textMessage,
        IsHero(chara) ? Message::Get(MstMessageTypeEnum::TeamBondDeepened)
                      : Message::Get(MstMessageTypeEnum::BondDeepened,
                            {Hub<Belongings>()->GetCharacterName(_setting.CharaId, 0)}));
}

void BondStoryResult::AddStepIcons()
{
    using Mode = CharacterConditionIcon::DispMode;
    for (int64_t i = 0; i < _setting.StepMax; ++i)
    {
        const auto icon = Instantiate<CharacterConditionIcon>(_conditionIcon, _stepRoot);
        // With 4 steps and index 2, icons 0 and 1 are achieved, 2 is the one to light now and 3 is
        // blank. If the story just read needed somebody else, icon 2 is plainly achieved as well,
        // since no step is new.
        const bool isNow = i == _setting.StepCurrentIndex && IsProgress();
        icon->Setup({.Parent = _progressRoot,
            .DispMode = isNow                    ? Mode::StepNowAchieve
                : i <= _setting.StepCurrentIndex ? Mode::StepAchieved
                                                 : Mode::StepBlank});
        icon->Display();
        _stepIcons.push_back(icon);
    }
}

void BondStoryResult::AddNeedCharaIcons()
{
    // Without such stories there is no need to work out the progress, and the row stays empty.
    if (_setting.NeedCharaDramas.empty())
        return;
    const auto progress =
        Hub<StoryProgress>()->CreateStoryProgressData(_setting.Difficulty, _setting.WorldLayerId, _setting.CharaId);
    // The icons follow the order of this list, while _readCharaDramaIndex counts in
    // NeedCharaDramas. The two must agree in order, or the wrong icon is held back and lit.
    for (const auto& need : progress.NeedCharaDatas)
    {
        const auto icon = Instantiate<CharacterConditionIcon>(_conditionIcon, _needCharaRoot);
        // Null when the user doesn't have this character. The icon is then told so, and Suspend
        // stays false without touching the pointer.
        const auto chara = GetCharaData(&Hub()->User(), need.CharaId);
        icon->Setup({.Parent = _progressRoot,
            .CharaId = need.CharaId,
            .ConditionDramaReaded = need.Readed && int(_charaIcons.size()) != _readCharaDramaIndex,
            .ConditionCharaExists = chara != nullptr,
            .CharaAutoDisplay = true,
            .Suspend = chara && chara->CurCharaStatus == CharaData::CharaStatus::Suspend});
        icon->Display();
        _charaIcons.push_back(icon);
    }
}

Routine BondStoryResult::UpdateProgress()
{
    SnsManager::ShareFrom(
        _captureBtn, this, {this, [this] { return SnsContents::GetCampStoryResult(_setting.CharaId); }});
    // Sharing stays off while the icons move. WaitForTap turns it on for as long as the page
    // stands still.
    _captureBtn->SetEnable(false);
    _skipScreen->Show();
    co_yield _skipScreen->WaitForClip(_animProgress, "Default");
    if (_portrait.Show(_charaRoot))
        UIUtil::Restart(_animChara, "Default");
    AudioManager::PlayVoice(_setting.CharaId, VoiceMap::BundleCharaCue::BondsUp);
    // A story is either a step or one that needs somebody, so only one of the two routines lights
    // an icon. The second still runs after a step, to show its row.
    if (IsProgress())
        co_yield LightStep();
    if (!_setting.NeedCharaDramas.empty())
        co_yield LightNeedChara();
    // The index was cut to the last step earlier, which doesn't change the answer: for 5 steps, 7
    // gives 8 >= 5 and 4 gives 5 >= 5.
    if (CheckComplete(_setting))
        co_yield ShowComplete();
    _skipScreen->Hide();
    co_yield Seconds{0.5f};
    co_yield WaitForTap();
}

Routine BondStoryResult::LightStep()
{
    // The index can be -1. Cast as it is, it would become the largest size_t, and current + 1
    // below would wrap round to 0.
    const size_t current = size_t(std::max<int64_t>(_setting.StepCurrentIndex, 0));
    if (current < _stepIcons.size())
        _stepIcons[current]->PlayAchieve();
    co_yield _skipScreen->WaitForSeconds(1);
    // Asked after each wait, so that a skip made during the wait also ends the animations of the
    // icons.
    SkipIcons();
    UIUtil::SetDisplay(_objMessage, true);
    // After the last step there is no next icon to point to.
    if (current + 1 < _stepIcons.size())
        _stepIcons[current + 1]->PlayNext(true);
    co_yield _skipScreen->WaitForSeconds(1);
    SkipIcons();
}

Routine BondStoryResult::LightNeedChara()
{
    UIUtil::SetDisplay(_needCharaRoot, true);
    co_yield _skipScreen->WaitForClip(_animProgress, "NeedChara");
    co_yield _skipScreen->WaitForSeconds(0.5f);
    // The step was lit and the message shown in LightStep already, so here the row only appears.
    if (IsProgress())
        co_return;
    // The index is not negative past the return above. It is still checked against the icons,
    // because they are made from another list than the one it counts in.
    if (size_t(_readCharaDramaIndex) < _charaIcons.size())
        _charaIcons[size_t(_readCharaDramaIndex)]->PlayAchieve();
    co_yield _skipScreen->WaitForSeconds(1.2f);
    UIUtil::SetDisplay(_objMessage, true);
    SkipIcons();
}

Routine BondStoryResult::ShowComplete()
{
    // Compares the steps of this line with all stories: 5 of 5 gives _completeText, 5 of 8 gives
    // _clearText.
    UIUtil::SetText(_textComplete, _setting.StepMax == _setting.TotalStoryNum ? _completeText : _clearText);
    UIUtil::SetDisplay(_objComplete, true);
    AudioManager::PlaySe(SeMap::BundleCue::Se_Complete);
    co_yield _skipScreen->WaitForSeconds(0.5f);
}

// Does nothing unless the skip screen was used. It covers both rows, since either may be moving.
void BondStoryResult::SkipIcons()
{
    if (!_skipScreen->IsSkipped())
        return;
    for (const auto* icons : {&_stepIcons, &_charaIcons})
        for (const auto& icon : *icons)
            icon->SkipAnim();
}

Routine BondStoryResult::WaitForTap(bool canShare)
{
    _captureBtn->SetEnable(canShare);
    _tapScreen->Show();
    co_yield _tapScreen->WaitForTap();
    _tapScreen->Dismiss(false);
    // Turned off before the loop, so that no new capture begins while the last one is waited for.
    // Leaving earlier would change the page under a running capture.
    _captureBtn->SetEnable(false);
    while (_captureBtn->IsCapturing())
        co_yield Frame{};
}

// ---- what has come back

bool BondStoryResult::CheckNextAbilityPanelData()
{
    // Hands out each panel once and moves the index on. The panel taken stays in
    // _currentAbilityPanelData, which SetupAwakening and UpdateAwakening both read, so this has to
    // come before them.
    const auto& panels = _setting.UnlockAbilityPanelList.Panels;
    if (_nextAbilityPanelDataIndex >= panels.size())
        return false;
    _currentAbilityPanelData = panels[_nextAbilityPanelDataIndex++];
    return true;
}

bool BondStoryResult::SetupAwakening()
{
    const AbilityPanelData& opened = *_currentAbilityPanelData->Panel;
    const auto panel = Master().Get<MstAbilityPanelRecord>().Get(opened.PanelId);
    if (!panel)
        return false;
    // Only starts the load. UpdateAwakening waits on _loadInfo before it shows the picture's part,
    // which is hidden below until then.
    SpriteManager::SetStyleKneeUp(_imgStyle, opened.StyleId, SpriteManager::CharaKneeUpPart::All, _loadInfo);
    UIUtil::SetText(_textMessage, Message::Get(MstMessageTypeEnum::AbilityAwakening));
    UIUtil::SetDisplay(_objAbility, false);

    const bool isAbility = panel->PanelType == MstAbilityPanelTypeEnum::AbilityUp;
    const auto layer = Master().Get<MstWorldLayerRecord>().Get(_setting.WorldLayerId);
    // Asked for ability panels only; a status panel shows its own effect text whoever it belongs
    // to.
    const bool isKeyChara = isAbility && IsKeyCharacter(layer, Master(), CharaOf(opened.StyleId));
    UIUtil::SetText(_textAbilityTitle, GetInfoName(panel));
    UIUtil::SetText(_textAbilityDetail,
        isKeyChara ? Message::Get(MstMessageTypeEnum::KeyCharaSkillInfo, {layer->LayerName})
                   : GetEffectText(panel, opened.StyleId, 0, 1));
    UIUtil::SetDisplay(_abilityIcon, isAbility);
    UIUtil::SetDisplay(_statusIcon, !isAbility);
    if (isAbility)
        _abilityIcon->Initialize(
            GetAbilityCategoryRecord(Master().Get<MstAbilityRecord>().Get(panel->AbilityId), Master()));
    return true;
}

Routine BondStoryResult::UpdateAwakening()
{
    UIUtil::SetDisplay(_awakeningRoot, true);
    // After a story the flag still bears the story's title, so it is set again here.
    _flagBg->SetTitle(Message::Get(MstMessageTypeEnum::TitleAbilityAwakening));
    const AbilityPanelData& opened = *_currentAbilityPanelData->Panel;
    // Not checked for null, because Play comes here only after SetupAwakening has found the same
    // record.
    const auto panel = Master().Get<MstAbilityPanelRecord>().Get(opened.PanelId);
    const bool isAbility = panel->PanelType == MstAbilityPanelTypeEnum::AbilityUp;
    // Only abilities can be shared; for other panels WaitForTap keeps the button off. The ids are
    // captured by value, so the callback doesn't depend on which panel is current when it runs.
    if (isAbility)
        SnsManager::ShareFrom(_captureBtn, this,
            {Always, [styleId = opened.StyleId, abilityId = panel->AbilityId]
                { return SnsContents::GetDramaResultAbilityPanelUnlock(styleId, abilityId); }});
    _captureBtn->SetEnable(false);
    if (_loadInfo.LoadState)
        co_yield _loadInfo.LoadState;
    UIUtil::SetDisplay(_objAbility, true);
    co_yield UIUtil::WaitForPlayAnimation(_animAwakening, "Default");
    UIUtil::SetDisplay(_objMessage, true);
    AudioManager::PlaySe(SeMap::BundleCue::Se_Get_Ability);
    AudioManager::PlayVoice(_currentAbilityPanelData->Panel->StyleId, VoiceMap::BundleStyleCue::AbilityGet01);
    co_yield Seconds{1};
    co_yield WaitForTap(isAbility);
}

} // namespace App
