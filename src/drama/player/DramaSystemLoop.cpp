// From command to command: taps, skips, and time that runs faster.
#include "audio/AudioManager.hpp"
#include "core/time/TimeUtil.hpp"
#include "dialogs/NowLoading.hpp"
#include "drama/keyword/DramaKeywordCollect.hpp"
#include "drama/keyword/DramaKeywordUpgrade.hpp"
#include "drama/place/DramaCamera.hpp"
#include "drama/player/DramaCommandEngine.hpp"
#include "drama/player/DramaSystem.hpp"
#include "drama/talk/DramaNospoilersIcon.hpp"
#include "drama/talk/DramaOption.hpp"
#include "drama/talk/DramaTalk.hpp"
#include "drama/talk/DramaUI.hpp"
#include "engine/Clock.hpp"
#include "storage/AppPrefs.hpp"

#include <set>

namespace App
{

namespace
{

using Type = DramaCommandType;

constexpr float SkipTimeScale = 10, LongPressTime = 1; // seconds
constexpr int32_t OpeningLength = 10; // commands before which a film counts as the story's beginning

// With one of these a story has begun.
const std::set<Type> OpeningContent = {Type::Talk, Type::Chara, Type::Choices, Type::DestinyChoice, Type::Branch,
    Type::CharaIcon, Type::OverlayImage, Type::CutIn, Type::Props, Type::OverlayEffect, Type::BondPoint,
    Type::NameEntry, Type::KeywordCollect, Type::KeywordChoice, Type::KeywordUpgrade};
const std::set<Type> StopsFastForward = {
    Type::Choices, Type::DestinyChoice, Type::Movie, Type::KeywordCollect, Type::KeywordChoice, Type::KeywordUpgrade};
const std::set<Type> NotInReplays = {Type::BondPoint, Type::NameEntry, Type::KeywordCollect, Type::KeywordUpgrade};
const std::set<Type> NotSkippable = {Type::DestinyChoice, Type::NameEntry};

} // namespace

Routine DramaSystem::UpdateCommandLoop()
{
    co_yield BeginCommandLoop();
    while (const auto command = GetCurrentCommandData())
    {
        co_yield UpdateSkip(command);
        const bool isOnlyPassed = IsReplyReadPlayMode() && NotInReplays.contains(command->Command);
        co_yield _engine->ExecuteCommand(
            command, CurrentCommandListNo(), GetNextCommandData(), _playWorkData.IsSkip || isOnlyPassed);
        if (command->Command == Type::DestinyChoice)
            co_yield Cover(false); // what follows the Question is seen
        Advance();
    }
    co_yield _engine->WaitForAsync(); // in a skip, too: a picture that came last counts as seen
    EndCommandLoop();
}

Routine DramaSystem::BeginCommandLoop()
{
    const bool isAdventure = _setting->IsAdvMode();
    DramaManager::AnalysisInfo& analysis = DramaManager::Instance()->GetAnalysisInfo();
    analysis = {.StartTime = TimeUtil::ServerTime()};
    _engine = std::make_shared<DramaCommandEngine>();
    co_yield _engine->ParseCommands(_dramaSceneData);
    _resource->Setup(isAdventure);
    Scene::SetActive(GetSceneObject()->GetScene()->Name());
    UIUtil::SetDisplay(_resource->UiCamera, true);
    UIUtil::SetDisplay(_resource->DramaCamera, isAdventure);
    WireScreenTap();
    if (const auto ui = DramaUI(); ui && BeginsWithMovie())
        co_yield ui->ForceHideOptionLayout();
    if (const auto loading = NowLoading::Instance())
        co_yield loading->HideAndWaitFinish(false);

    if (const auto icon = _resource->DramaNospoilersIcon)
    {
        if (_broadcastPolicy == MstDramaSceneBroadcastPolicyEnum::NotAllowMarkLoop)
            icon->PlayInWeak();
        else if (_broadcastPolicy == MstDramaSceneBroadcastPolicyEnum::NotAllowMarkIn)
            icon->PlayIn();
    }
    if (isAdventure)
        AudioManager::StopAll(0, false);
    else // the music of the screen behind goes on
    {
        AudioManager::StopSeAll();
        AudioManager::StopVoiceAll();
    }
    _playWorkData.CurrentCommandListNo = 0;
    _playWorkData.IsSkip = _setting->SkipIndex > 0;
    _playWorkData.IsLongPressScreen = _playWorkData.IsSkippingToBranch = false;
    _setting->IsFastForward = false;
    _backKey.SetAcceptable(false);
    _logger.Initialize();
}

void DramaSystem::EndCommandLoop()
{
    _backKey.SetAcceptable(true);
    if (_resource->ScreenTap)
        _resource->ScreenTap->RemoveAllListeners();
    DramaManager::AnalysisInfo& analysis = DramaManager::Instance()->GetAnalysisInfo();
    analysis.DramaSkip = _setting->SkipToEnd;
    analysis.EndTime = TimeUtil::ServerTime();
    _stateMachine.ReserveNext(State::PlayEnd);
}

void DramaSystem::WireScreenTap()
{
    const auto tap = _resource->ScreenTap;
    if (!tap)
        return;
    tap->RemoveAllListeners();
    tap->SetLongPressTime(LongPressTime);
    tap->AddOnTap({this, &DramaSystem::OnTapScreen});
    tap->AddOnLongPress({this, &DramaSystem::SetLongPressOn});
    tap->AddListenerUp({this, &DramaSystem::SetLongPressOff});
    tap->AddListenerDown({this, &DramaSystem::SetLongPressOff});
    if (App::DramaTalk* talk = DramaTalk())
        tap->AddOnTap({talk, &App::DramaTalk::OnTap});
    if (App::DramaKeywordCollect* collect = DramaKeywordCollect())
        tap->AddOnTap({collect, &App::DramaKeywordCollect::OnTap});
    if (App::DramaKeywordUpgrade* upgrade = DramaKeywordUpgrade())
        tap->AddOnTap({upgrade, &App::DramaKeywordUpgrade::OnTap});
}

bool DramaSystem::BeginsWithMovie() const
{
    for (int32_t i = 0; i < OpeningLength; ++i)
    {
        const auto command = GetCommandData(i);
        if (command && command->Command == Type::Movie)
            return true;
        if (command && OpeningContent.contains(command->Command))
            return false;
    }
    return false;
}

void DramaSystem::Advance()
{
    SetActiveTapObject(true);
    int32_t& position = _playWorkData.CurrentCommandListNo;
    if (const auto wanted = std::exchange(_playWorkData.RequestNextCommandListNo, std::nullopt))
        position = std::max(position, *wanted); // one that doesn't lead on runs its command again
    else
        ++position;
    _playWorkData.IsSkip = position < _setting->SkipIndex || _setting->SkipToEnd;
    UpdateOption();
    const auto command = GetCurrentCommandData();
    if (!_playWorkData.IsSkip && !_playWorkData.IsLongPressScreen && (!command || command->Command != Type::Chara))
        SetFastForward(false, TimeScaleType::LongTap);
}

void DramaSystem::UpdateOption()
{
    const auto command = GetCurrentCommandData();
    _isSkipEnable = !_playWorkData.IsSkip && !(command && NotSkippable.contains(command->Command));
    const auto option = DramaOption();
    if (!option)
        return;
    if (!_playWorkData.IsSkip || !GetNextCommandData())
        option->SetSnsDisable(false);
    option->SetSkipDisable(!_isSkipEnable);
}

// ---- skipping: behind a cover, up to where the player is asked

Routine DramaSystem::UpdateSkip(Ref<const DramaCommandData> command)
{
    const bool isBeginning = _setting->SkipToBranch && !_playWorkData.IsSkippingToBranch;
    if (isBeginning)
    {
        _setting->SkipToBranch = false;
        const int32_t end = GetNextBranchIndex();
        _playWorkData.IsSkippingToBranch = end >= 0;
        if (end >= 0)
            _setting->SkipIndex = end;
        else
            _setting->SkipToEnd = true;
    }
    const bool isCovered = _resource->CoverScreen && _resource->CoverScreen->IsIn();
    if ((isBeginning && _playWorkData.IsSkippingToBranch) || (_setting->SkipToEnd && !isCovered))
    {
        if (const auto option = DramaOption())
        {
            option->SetSkipDisable(true);
            option->SetSnsDisable(true);
        }
        co_yield Cover(true);
        _playWorkData.IsSkip = true;
        Clock::SetTimeScale(SkipTimeScale);
        co_yield _engine->WaitForAsync();
    }
    if (_setting->SkipToEnd && command->Command == Type::DestinyChoice) // nobody else answers that
    {
        _setting->SkipToEnd = _playWorkData.IsSkip = false;
        Clock::SetTimeScale(1);
        _engine->PlaySkippedSound();
    }
    if (!_playWorkData.IsSkip && StopsFastForward.contains(command->Command))
    {
        _playWorkData.IsLongPressScreen = false;
        ResetFastForward();
    }
    if (!_playWorkData.IsSkippingToBranch)
        co_return;
    _playWorkData.IsSkip = CurrentCommandListNo() < _setting->SkipIndex;
    if (_playWorkData.IsSkip)
        co_return;
    _playWorkData.IsSkippingToBranch = false;
    Clock::SetTimeScale(1);
    _engine->PlaySkippedSound();
    co_yield Cover(false);
    UpdateOption();
}

Routine DramaSystem::Cover(bool isCovered)
{
    const auto cover = _resource->CoverScreen;
    if (!cover || cover->IsIn() == isCovered)
        co_return;
    isCovered ? cover->Show() : cover->Hide();
    while (cover && !cover->IsFadeFinished())
        co_yield Frame{};
}

// ---- time that runs faster

void DramaSystem::SetFastForward(bool isActive, TimeScaleType type)
{
    constexpr float TimeScales[] = {1, 2, SkipTimeScale, 4};
    if (!_setting || _setting->IsFastForward == isActive)
        return;
    if (type == TimeScaleType::Keyword)
        AudioManager::StopSeAll();
    _setting->IsFastForward = isActive;
    Clock::SetTimeScale(isActive ? TimeScales[size_t(type)] : 1);
}

void DramaSystem::ResetFastForward()
{
    if (!_setting)
        return;
    _setting->IsFastForward = false;
    Clock::SetTimeScale(1);
}

void DramaSystem::OnTapScreen()
{
    if (_isKeywordCollect)
        SetFastForward(true, TimeScaleType::Keyword);
    _isLongTapEnable = true;
}

void DramaSystem::SetLongPressOn()
{
    if (!_isLongTapEnable || _isKeywordCollect || !_stateMachine.IsState(State::CommandLoop)
        || !AppPrefs::GetDramaFastForwardByLongTapScreen())
        return;
    _playWorkData.IsLongPressScreen = true;
    DramaManager::Instance()->GetAnalysisInfo().TextFastForward = true;
}

void DramaSystem::SetLongPressOff()
{
    if (!_isKeywordCollect)
        _playWorkData.IsLongPressScreen = false;
}

void DramaSystem::SetKeywordCollect(bool isRunning)
{
    _isKeywordCollect = isRunning;
    if (isRunning)
        _playWorkData.IsLongPressScreen = false;
    SetFastForward(false, TimeScaleType::LongTap);
}

} // namespace App
