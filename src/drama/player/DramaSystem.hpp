#pragma once
#include "assets/BatchLoader.hpp"
#include "audio/IAudioStatus.hpp"
#include "core/actor/SerializedSingletonActor.hpp"
#include "core/StateMachine.hpp"
#include "drama/destiny/DestinyChoiceManager.hpp"
#include "drama/file/DramaSceneDataAssist.hpp"
#include "drama/keyword/DramaKeywordChoice.hpp"
#include "drama/player/DramaLogger.hpp"
#include "drama/player/DramaManager.hpp"
#include "drama/player/DramaSystemRuntimeSetting.hpp"
#include "drama/player/IDramaControl.hpp"
#include "drama/stage/DramaResource.hpp"
#include "ui/BackKey.hpp"

namespace App
{

class DramaCommandEngine;

// Plays one story: it stands in the scene "DramaSystem" and leads from command to command. Handlers and parts of the
// stage reach each other through it:
//
//   const auto drama = DramaSystem::Instance();
//   if (const auto talk = drama->DramaTalk())
//       co_yield talk->WaitForTap();
class DramaSystem final : public SerializedSingletonActor<DramaSystem>
{
public:
    DramaSystem() : SerializedSingletonActor(ActorGroup::System) {}

    // ---- for DramaManager

    void Setup(int64_t dramaId, DramaSetting::PlayMode playMode, std::string returnActiveSceneName,
        std::shared_ptr<const Picture> backdrop);
    void Play() { _playWorkData.IsPlaying = true; }
    void TearDown();
    void SetLight(bool onOff);
    void SetReturnActiveScene();
    bool IsReady() const { return _stateMachine.IsState(State::Ready); }
    bool IsError() const { return _stateMachine.IsState(State::Error); }
    bool IsPlayEnd() const { return _stateMachine.IsState(State::PlayEnd); }
    bool IsUnloaded() const { return _stateMachine.IsState(State::Unloaded); }

    // ---- the parts of the stage; none where the scene has none

#define PART(Name) \
    Handle<App::Name> Name() const { return _resource->Name; }
    PART(DramaUI)
    PART(DramaPosition)
    PART(DramaTalk)
    PART(DramaChara)
    PART(DramaBackground)
    PART(DramaCamera)
    PART(DramaEffect)
    PART(DramaChoices)
    PART(DramaPostProcessing)
    PART(DramaOverlayEffect)
    PART(DramaCharaIcon)
    PART(DramaMovie)
    PART(DramaOverlayImage)
    PART(DramaProps)
    PART(DramaDepthOfField)
    PART(DramaCutIn)
    PART(DramaBondPointUp)
    PART(DramaNotification)
    PART(DramaOption)
    PART(DramaOptionMovie)
    PART(DramaFaceVariant)
    PART(DramaKeywordCollect)
    PART(DramaKeywordChoice)
    PART(DramaKeywordUpgrade)
    PART(DramaCharaEffect)
    PART(DramaKeyword)
    PART(DramaResourceHolder)
    PART(DramaLogWindow)
    PART(CoverScreen)
#undef PART

    void SetTapLayer(bool onOff); // whether taps on the screen count
    void SetActiveTapObject(bool onOff); // whether they are caught at all
    void SetVisible(bool visible) { _resource->SetVisible(visible); }
    void SetVisibleOnCovered(bool visible) { _resource->SetVisibleOnCovered(visible); }
    void SetVisibleChara(bool visible) { _resource->SetVisibleChara(visible); }
    bool IsActiveChara() const { return _resource->IsActiveChara(); }
    void SetBackgroundRenderImage(bool onOff); // the blurred screen
    Ref<IAudioStatus> PlayVoiceDrama(const std::string& cueName);

    // ---- options, log and position

    const Ref<DramaSystemRuntimeSetting>& GetSetting() const { return _setting; } // none until the file is read
    DramaLogger& GetDramaLogger() { return _logger; }
    bool IsReplyReadPlayMode() const { return _playMode == DramaSetting::PlayMode::ReplayRead; }
    void SetSceneData(Ref<DramaSceneData> data, int64_t worldLayerId, int32_t skipIndex);

    Ref<const DramaCommandData> GetCommandData(int32_t index) const; // none past the ends
    Ref<const DramaCommandData> GetCurrentCommandData() const { return GetCommandData(CurrentCommandListNo()); }
    Ref<const DramaCommandData> GetNextCommandData() const { return GetCommandData(CurrentCommandListNo() + 1); }
    int32_t CurrentCommandListNo() const { return _playWorkData.CurrentCommandListNo; }
    void RequestNextCommandListNo(int32_t index) { _playWorkData.RequestNextCommandListNo = index; }

    enum class TimeScaleType
    {
        Normal,
        LongTap, // twice as fast
        Skip, // 10 times
        Keyword // 4 times
    };
    void SetFastForward(bool isActive, TimeScaleType type);
    void ResetFastForward();
    void SetKeywordCollect(bool isRunning); // while a word is written down, taps only make it faster

    // ---- ways and conditions

    std::optional<int32_t> GetBranchNextCommandListNo(const DramaCommandBranch& branch) const; // where it leads
    bool IsConditionOk(const DramaBranchConditionData& condition) const;
    bool IsBranchConditionOk(const DramaCommandBranch& branch) const;
    int32_t GetNextBranchIndex() const; // where the player is asked next; -1: nowhere

    void SetLastChoiceItem(DramaCommandChoices::ItemType item) { _playWorkData.LastChoiceItemType = item; }
    DramaCommandChoices::ItemType GetLastChoiceItem() const { return _playWorkData.LastChoiceItemType; }
    void SetReservedLastChoiceItem(DramaCommandChoices::ItemType item)
    {
        _playWorkData.ReservedLastChoiceItemType = item;
    }
    DramaCommandChoices::ItemType GetReservedLastChoiceItem() const { return _playWorkData.ReservedLastChoiceItemType; }
    std::vector<DramaKeywordChoice::KeywordParameter> GetKeywordParameters(const DramaCommandData* command) const;
    const List<int32_t>& GetSceneDataUsingReadIds() const { return _dramaSceneDataAssist.GetReadIds(); }
    // None when the story has no Question.
    std::optional<DestinyChoiceManager::Setting> PickUpDestinyChoiceData(
        const List<int64_t>& notSelectedCharaIds) const;

    // What the story has changed stands in DramaManager.

    // ---- for menus and for sharing

    std::string GetSceneTitle() const;
    std::string GetSceneSkipTitle() const; // with chapter and town
    void SetSnsTalkData(std::string displayName, std::string serif);
    void ClearSnsTalkData() { SetSnsTalkData({}, {}); }
    std::pair<std::string, std::string> GetSnsTalkData() const; // who speaks, and the line without tags

private:
    enum class State
    {
        Init,
        SetupWait,
        LoadDramaData,
        CheckReadSkip, // never entered: stories that were read play all the same
        LoadDramaResource,
        Ready,
        CommandLoop,
        PlayEnd,
        TearDown,
        Unloaded,
        Error
    };
    struct PlayWorkData
    {
        bool IsPlaying = false; // the caller said so
        int32_t CurrentCommandListNo = 0;
        std::optional<int32_t> RequestNextCommandListNo; // a branch leads there
        DramaCommandChoices::ItemType LastChoiceItemType{}, ReservedLastChoiceItemType{};
        bool IsSkip = false, IsLongPressScreen = false;
        bool IsSkippingToBranch = false;
    };

    void Bind(SceneFields& fields) override { fields.Bind(NAMED(_resource, _loadErrorMessage)); }
    void OnAwake() override;
    void OnStart() override;
    void WhenEnabled() override;
    void WhenDisabled() override;
    void WhenDestroyed() override;
    void Update();
    void OnPause(bool isBehind);

    Routine UpdateInit();
    Routine UpdateSetupWait();
    Routine UpdateLoadDramaData();
    Routine UpdateLoadDramaResource();
    Routine WaitForLoading();
    Routine UpdateReady();
    Routine UpdateCommandLoop();
    Routine UpdateTearDown();
    Routine UpdateError();
    MstDramaSceneBroadcastPolicyEnum FindBroadcastPolicy(const MstDramaSceneRecord& scene) const;

    // The command loop.
    Routine BeginCommandLoop();
    void EndCommandLoop();
    void WireScreenTap();
    bool BeginsWithMovie() const;
    Routine UpdateSkip(Ref<const DramaCommandData> command);
    Routine Cover(bool isCovered);
    void Advance();
    void UpdateOption();
    void OnTapScreen();
    void SetLongPressOn();
    void SetLongPressOff();

    Handle<DramaResource> _resource;
    std::string _loadErrorMessage;
    int64_t _startDramaId = 0; // 0: not set up
    DramaSetting::PlayMode _playMode{};
    std::string _returnActiveSceneName;
    std::shared_ptr<const Picture> _backdrop;

    StateMachine<State> _stateMachine{State::Init};
    BatchLoader _batchLoader;
    Ref<DramaSceneData> _dramaSceneData;
    DramaSceneDataAssist _dramaSceneDataAssist;
    Ref<DramaSystemRuntimeSetting> _setting;
    PlayWorkData _playWorkData;
    std::shared_ptr<DramaCommandEngine> _engine;
    DramaLogger _logger;
    MstDramaSceneBroadcastPolicyEnum _broadcastPolicy{};
    bool _isSkipEnable = true; // as far as the current command is concerned
    bool _isKeywordCollect = false, _isLongTapEnable = true;
    std::string _currentDisplayName, _currentSerif;
    BackKeyUtil _backKey;
};

} // namespace App
