#pragma once
#include "assets/LoadState.hpp"
#include "core/SingletonComponent.hpp"
#include "dialogs/Dialog.hpp"
#include "engine/camera/Camera.hpp"
#include "engine/Clock.hpp"
#include "engine/Reply.hpp"
#include "kit/tutorial/TutorialMessage.hpp"
#include "kit/tutorial/TutorialRectBlock.hpp"
#include "records/master/tutorial_names.hpp"
#include "records/protocol/player.hpp"
#include "records/user/profile.hpp"

#include <optional>

namespace App
{

class TutorialBattleSetting;
class TutorialDungeonSetting;

// Explains screens and leads through the first play. A screen asks what is due, and either has it played here or leads
// the player by hand:
//   const auto tutorials = TutorialManager::Instance();
//   tutorials->SetPlayedTutorial(type);
//   tutorials->SetExternalInput(false);
//   tutorials->SetTransparentBlock(true);
//   co_yield tutorials->ShowAndHideMessage(MstTutorialMessageTypeEnum::HomeGoStory_01);
//   co_yield tutorials->ShowRectBlock(TutorialManager::RectBlockSetting::Around(_storyButton));
//   tutorials->SetTransparentBlock(false); // now the button can be tapped, and nothing else
//   …
//   tutorials->ClearBlock();
//   tutorials->SetExternalInput(true);
class TutorialManager final : public SingletonComponent<TutorialManager>
{
public:
    struct CalcTutorialSetting
    {
        int64_t PlayQuestId = 0; // the quest or event battle being played
    };
    struct RectBlockSetting
    {
        static RectBlockSetting Around(const AppButton* button); // as large as its picture
        void SetTransparent() { BlockColor = Colour{0, 0, 0, 0}; }

        Handle<SceneObject> Transform;
        Vector2 Size;
        std::optional<Colour> BlockColor; // half black unless given
        Handle<Engine::Camera> Camera; // for what stands in space
        bool EnableFullBlock = false; // what is framed can't be touched either
        bool EnableFocus = true;
        TutorialRectBlock::Setting::GestureType GestureType = TutorialRectBlock::Setting::GestureType::Tap;
    };

    // ---- what is due

    MstTutorialTypeEnum GetNeedTutorial(MstTutorialSceneTypeEnum sceneType, const CalcTutorialSetting& setting) const;
    bool IsTutorialEnable(MstTutorialTypeEnum tutorialType) const; // it may still play
    bool IsEnableAbilityPanelEditBySpecifyStyle() const;
    void SetPlayedTutorial(MstTutorialTypeEnum tutorialType);

    // What a cleared quest leaves to the screen that the player comes back to.
    void ReserveTemporaryTutorial(MstTutorialSceneTypeEnum sceneType, int64_t questId);
    MstTutorialTypeEnum GetReserveTemporaryTutorial() const { return _reserveTemporaryTutorial; }
    void PlayedTemporaryTutorial(bool deleteReserve);

    Handle<TutorialBattleSetting> GetBattleSetting(MstTutorialTypeEnum tutorialType) const; // none: an ordinary fight
    Handle<TutorialDungeonSetting> GetDungeonSetting(MstTutorialTypeEnum tutorialType) const;

    // ---- whole tutorials; each counts as seen from then on, and does nothing when it may not play

    Routine ShowImage(MstTutorialTypeEnum tutorialType); // pages of pictures
    Reply<bool> ShowChoice(MstTutorialTypeEnum tutorialType, std::optional<Dialog::ButtonInfo> buttonInfoYes,
        std::optional<Dialog::ButtonInfo> buttonInfoNo); // whether the player said yes
    Routine ShowDrama(MstTutorialTypeEnum tutorialType, Callback<void()> onPlayStart, Callback<void()> onPlayEnd);
    // When it is the one that is due; also where there are no tutorials at all.
    static Routine ShowImageIfNeeded(MstTutorialSceneTypeEnum sceneType, MstTutorialTypeEnum tutorialType);
    static Routine ShowPages(std::string path); // pictures that no tutorial has
    static Routine ShowPages(std::string path, Ref<Dialog::Setting> dialog); // with buttons of their own

    // ---- leading by hand

    Routine ShowMessage(MstTutorialMessageTypeEnum msgType); // all its pages; the window stays
    Routine HideMessage();
    Routine ShowAndHideMessage(MstTutorialMessageTypeEnum msgType);
    Routine ShowRectBlock(RectBlockSetting setting); // ends when the frame stands: wait for the target's own tap
    Routine HideRectBlock();
    void SetTransparentBlock(bool onOff); // swallows every touch
    void ClearBlock(); // that one, and the frame
    void SetExternalInput(bool enable); // back key and gestures
    static void LetGo(); // whoever was led has every touch again; for screens that go, too
    void Clear(); // as if nothing had ever been shown

    // ---- the prologue

    MstPrologueStepEnum GetPrologueStep() const;
    bool IsPrologueFinish() const { return IsPrologueFinish(GetPrologueStep()); }
    static bool IsPrologueFinish(MstPrologueStepEnum step);
    bool IsFinishedNameEntry() const;

    // Ends when the dialog has closed; after the prologue nobody asks any more, and the name is told at once.
    Routine UpdateNameEntry(Callback<void(std::string heroName)> onDecideName);
    bool IsCallSaveNameEntry = false; // the player has been asked in this step

    // What reaches the server of it. Each tells the answer's code, that of none when there was no answer.
    Reply<int32_t> SavePrologueStepNext();
    Reply<int32_t> SavePrologueStepNext(MstPrologueStepEnum curStep); // the step after that one begins
    Reply<int32_t> SavePrologueStepDirect(ProtocolUpdatePrologueStepRequest request);
    Routine SavePrologueActionLog(int elementIndex); // this part of the step is over; it still begins anew next time
    Reply<int32_t> SaveNameEntry(std::string heroName);
    ProtocolUpdatePrologueStepRequest CreateProtocolUpdateRequest(MstPrologueStepEnum step,
        MstPrologueActionLogEnum actionLog, const Text& heroName, std::optional<OptionData::Graphic> graphicSpec) const;
    static MstPrologueActionLogEnum ConvertPrologueStepToActionLog(MstPrologueStepEnum step, int elementIdx);
    static std::string GetProtocolUpdatePrologueStepRequestStr(const ProtocolUpdatePrologueStepRequest* request);

    // How the player has spent the time since the last report.
    struct PrologueAnalysisInfo
    {
        void Clear() { *this = {}; }

        double Start = Clock::RealTime();
        List<int64_t> SkipDramaSceneIds = List<int64_t>::Empty();
    };
    PrologueAnalysisInfo& GetPrologueAnalysisInfo() { return _prologueAnalysisInfo; }

    // What a message's pages are, where it stands, and what a frame surrounds.
    static std::vector<std::string> GetMessages(std::string_view text);
    Handle<SceneObject> GetLocator(MstTutorialMessagePositionEnum position) const;
    static Vector3 GetScreenPoint(const SceneObject* transform, const Engine::Camera* camera);

private:
    void Bind(SceneFields& fields) override;
    void OnSingletonAwake() override;
    template <class T>
    Handle<T> GetSetting(MstTutorialTypeEnum tutorialType) const;
    bool Begin(MstTutorialTypeEnum tutorialType, MstTutorialDataTypeEnum dataType); // false when it may not play so
    static Ref<LoadState<Template>> LoadPages(MstTutorialTypeEnum tutorialType, Ref<LoadState<Template>>& previous);
    static Routine ShowPages(Ref<LoadState<Template>> pages, Ref<Dialog::Setting> dialog);
    Routine Follow(Handle<SceneObject> target, Handle<Engine::Camera> camera);

    Handle<TutorialRectBlock> _rectBlock;
    Handle<SceneObject> _transparentBlock;
    Handle<TutorialMessage> _message;
    std::vector<Handle<SceneObject>> _locators; // named after the positions

    Ref<LoadState<Template>> _imgTemplateLoadState, _choiceTemplateLoadState; // of the last ones
    PrologueAnalysisInfo _prologueAnalysisInfo;
    MstTutorialTypeEnum _reserveTemporaryTutorial{};
};

} // namespace App
