#pragma once
#include "bond/BondChangeDestiny.hpp"
#include "bond/BondStoryResult.hpp"
#include "camp/CampMenu.hpp"
#include "camp/cooking/CampCookingEpisodeWindow.hpp"
#include "camp/field/CampFieldSetting.hpp"
#include "camp/windows/CampOpening.hpp"
#include "camp/windows/CampUnlockDramaCutin.hpp"
#include "core/SceneLoader.hpp"
#include "core/StateMachine.hpp"
#include "engine/camera/CameraRig.hpp"
#include "hub/camp/CampSetting.hpp"
#include "records/master/tutorial_names.hpp"
#include "results/ResultWorldLayerBondUp.hpp"
#include "ui/input/Screen3DTouch.hpp"

namespace App
{

// What the scene of a camp has for its driver.
struct CampResource
{
    Handle<SceneObject> SystemRoot; // all of it
    Handle<Canvas> CanvasUI;
    Handle<SceneObject> ScreenCover; // for as long as there is no ledge to be seen
    Handle<SceneObject> StatusInfoRoot, VarnelRoot; // for icons, and for the record book
    Handle<Camera> MainCamera;
    Handle<CameraRig> Brain;
    Handle<App::Screen3DTouch> Screen3DTouch;
    Ref<const Template> CharaActor, ObjectActor, TalkIcon, PotIcon, CookingIcon;
    Handle<App::CampOpening> CampOpening;
    Handle<App::CampMenu> CampMenu;
    Handle<CampUnlockDramaCutin> UnlockDramaCutin;
    Handle<App::CampCookingEpisodeWindow> CampCookingEpisodeWindow;
    Handle<App::BondChangeDestiny> BondChangeDestiny;
    Handle<App::TapScreen> TapScreen;
    Handle<CaptureScreenButton> CaptureButton;

    float GetBrainBlendSec() const { return Brain ? Brain->DefaultBlend.Seconds : 0; } // of every move of the camera
    void Bind(SceneFields& fields);
};

// Leads an evening at a camp: somebody tells a story, two cook, or everybody rests; after one of these it is over.
// The sources tell it in turn: who comes (CampSystem.cpp), what waits for the player (Play), a talk (Stories), the pot
// (Cooking), what came of it (Results).
class CampSystem final : public SerializedSingletonActor<CampSystem>
{
public:
    enum class State
    {
        Init,
        LoadField,
        LoadChara,
        Ready,
        PlayStart,
        Opening,
        VarnelAppeal,
        DramaUnlock,
        Tutorial,
        Play,
        KeywordList,
        DramaAsk_CameraMove,
        DramaAsk_WindowIn,
        DramaAsk_Wait,
        DramaConditionInfo,
        DramaWait,
        CookingAsk,
        RestAsk,
        CampResult,
        CookingResult,
        Finish
    };
    enum class DisplayFlag
    {
        All,
        Field,
        UI
    };

    CampSystem() : SerializedSingletonActor(ActorGroup::System) {}

    void Setup(Ref<CampSetting> setting);
    bool IsReady() const { return _stateMachine.IsState(State::Ready); }
    bool IsFinished() const { return _stateMachine.IsState(State::Finish); } // also when there is no such place
    void Play(); // once it is ready
    Routine Unload(std::string returnActiveSceneName); // the place; the scene around it stays

    // Those of earlier runs that can be told here are added to those of this one; the others go on waiting.
    static List<int64_t> MergeUnlockDramas(List<int64_t> unlockedNow, List<int64_t>& waiting, const CampOffers& offers);
    static bool IsFirstVarnel(int64_t varnelDramaId); // of the whole story
    static bool IsUnlockAbilityDrama(int64_t styleId, int64_t dramaSceneId);

private:
    using Position = MstCampFieldPositionEnum;

    void Bind(SceneFields& fields) override { fields.Bind("_resource", _resource); }
    void OnAwake() override;

    const CampData& Camp() const { return *_setting->Camp; }
    MstQuestDifficultyEnum GetDifficulty() const; // of the quest that led here
    int64_t GetStyleId(Position position) const; // 0 for nobody
    int64_t GetCharaId(Position position) const;
    List<int64_t> GetCharaIds() const;
    List<int64_t> GetCrewIds() const; // who came along, without the guest

    // ---- who comes
    void BindMenu();
    Routine UpdateLoadField();
    Routine UpdateLoadChara();
    void CreateCharaActor(Position position, int64_t styleId);
    void CreateObjectActor();
    template <class Icon>
    Handle<Icon> CreateIcon(const Ref<const Template>& source, Position position, const std::string& name);
    void SetDisplay(DisplayFlag flag, bool onOff);

    // ---- what waits for the player
    Routine UpdatePlayStart();
    Routine UpdateOpening();
    Routine UpdateVarnelAppeal();
    Routine UpdateDramaUnlock();
    Routine PresentUnlock(Position position);
    Routine UpdateTutorial();
    Routine UpdatePlay();
    Routine UpdateKeywordList();
    void LeavePlay(State next);
    void ReturnToPlay(); // from a question
    Routine ReturnUntold(); // from a story that can't be loaded, or doesn't count
    void PlayBgm() const;
    void PlayAmb() const;
    void ShowIcon();
    void SelectIcon(Position selected); // Invalid hides them all
    void SetIconAlpha(float alpha);
    void UpdateKeywordListNewIcon();
    Routine ShowTutorial(MstTutorialSceneTypeEnum sceneType) const;
    bool SetLastClickFieldPos(Position position);
    void OnClickIcon(Position position);

    // ---- a talk
    Routine UpdateDramaAskCameraMove();
    Routine UpdateDramaAskWindowIn();
    Routine UpdateDramaAskWait();
    Routine UpdateDramaWait();
    void SetTarget(Position position);
    DramaRewardType GetDramaReward(Position position) const;
    void OnClickMenuMessageButton(bool isYes);
    void OnClickMenuMessageArrow(Position position, bool isRight);
    void OnClickMenuMessageInfo(CampMessageWindow::NeedCharaDatas needCharaDatas);

    // ---- the pot
    void StartCooking();
    Routine UpdateCookingAsk();
    Routine UpdateCookingResult();
    Routine UpdateCookingEpisode(Ref<CalcBond::Result> bondResult);
    void ShowCookingIcon();
    void HideCookingIcon(bool cookingStart);
    void ChooseCook(Position position);
    void SetupCookingCapture();
    Routine ShareMeal();
    List<int64_t> GetCookingSelectCharaIds() const;

    // ---- what came of it
    Routine UpdateRestAsk();
    Routine UpdateCampResult();
    Routine UpdateCommonResult(Ref<CalcBond::Result> bondResult,
        Ref<StoryProgress::UnlockDramaResult> unlockDramaResult,
        std::optional<BondStoryResult::Setting> bondStoryResultSetting, int64_t beforeCharaLvMax);
    std::optional<ResultWorldLayerBondUp::Setting> CreateWorldLayerBondUpSetting(
        const Ref<CalcBond::Result>& bondResult) const;
    std::optional<BondStoryResult::Setting> CreateBondStoryResultSetting(
        int64_t styleId, int64_t charaId, int64_t targetDramaId) const;

    CampResource _resource;
    StateMachine<State> _stateMachine{State::Init};
    Ref<CampSetting> _setting;
    CalcCampDrama::Result _calcCampDramaResult;
    CampWork _workData;
    SceneLoader _sceneLoader;
    Handle<CampFieldSetting> _campFieldSetting;
    bool _isFirstVarnel = false; // what the hero has to tell is the first story of the book
};

} // namespace App
