#pragma once
#include "bond/StoryMarks.hpp"
#include "dialogs/SkipScreen.hpp"
#include "dialogs/TapScreen.hpp"
#include "drama/portrait/PortraitSlot.hpp"
#include "hub/panel/ClientAbilityPanelTable.hpp"
#include "kit/icons/AbilityCategoryIcon.hpp"
#include "kit/icons/CharacterConditionIcon.hpp"
#include "kit/results/CommonFlagBackground.hpp"
#include "records/master/common.hpp"
#include "ui/CaptureScreenButton.hpp"

namespace App
{

// What a talk has brought: another Knot in the rope of somebody's stories, and what came back to them on their board.
// bond/BondStoryResult.json
class BondStoryResult final : public QelComponent
{
public:
    enum class PlayMode
    {
        StoryResult, // the stories, then the board
        Awakening // the board alone
    };

    struct Setting
    {
        PlayMode Mode{};
        MstQuestDifficultyEnum Difficulty{};
        int64_t WorldLayerId = 0;
        int64_t StyleId = 0, CharaId = 0;
        int64_t StepMax = 0, StepCurrentIndex = 0; // stories that need nobody else; the last one that was read
        int64_t ClearDramaSceneId = 0; // the story that was just read
        int64_t TotalStoryNum = 0; // with those of the town's other answer
        List<int64_t> NeedCharaDramas; // stories that wait for somebody else's, by their number
        ClientAbilityPanelList UnlockAbilityPanelList;
    };

    // Begins when it is first shown, and takes the loading screen away as soon as everything is there. At the end that
    // stands again, and the owner hears of it.
    void Setup(Setting setting, Callback<void()> callback);

    static bool CheckComplete(const Setting& setting); // nothing is left to read, in this story line

private:
    void Bind(SceneFields& fields) override;
    void WhenCreated() override;
    void WhenStarted() override { Run(Play()); }

    Routine Play();
    Routine WaitForPictures();
    Routine ShowTitle();

    void SetupProgress();
    void AddStepIcons();
    void AddNeedCharaIcons();
    Routine UpdateProgress();
    Routine LightStep();
    Routine LightNeedChara();
    Routine ShowComplete();
    void SkipIcons();

    bool CheckNextAbilityPanelData();
    bool SetupAwakening(); // false when the design data don't know the panel
    Routine UpdateAwakening();
    Routine WaitForTap(bool canShare = true);
    bool IsProgress() const { return _readCharaDramaIndex < 0; } // a story that needed nobody else

    Handle<SceneObject> _charaRoot, _stepRoot, _needCharaRoot;
    Handle<SceneObject> _objComplete, _objMessage, _objAbility;
    Handle<SceneObject> _progressRoot, _awakeningRoot;
    StoryMarks _marks;
    Handle<Label> _textMessage, _textStoryTitle, _textAbilityTitle, _textAbilityDetail, _textComplete;
    Text _completeText, _clearText; // all has been told; the town's other answer has more
    Handle<Image> _imgStyle, _statusIcon;
    Handle<AbilityCategoryIcon> _abilityIcon;
    Handle<TapScreen> _tapScreen;
    Handle<SkipScreen> _skipScreen;
    Handle<CommonFlagBackground> _flagBg;
    Handle<CaptureScreenButton> _captureBtn;
    Handle<ClipPlayer> _animProgress; // "Default", "NeedChara", "Out"
    Handle<ClipPlayer> _animAwakening, _animChara; // "Default", "Out"
    Ref<const Template> _conditionIcon;

    Setting _setting;
    Callback<void()> _callback;
    PortraitSlot _portrait;
    SpriteManager::LoadInfo _loadInfo;
    std::vector<Handle<CharacterConditionIcon>> _stepIcons, _charaIcons;
    int _readCharaDramaIndex = -1; // of the story just read among those that need somebody
    size_t _nextAbilityPanelDataIndex = 0;
    Ref<ClientAbilityPanelData> _currentAbilityPanelData;
};

} // namespace App
