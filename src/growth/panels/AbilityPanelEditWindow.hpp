#pragma once
#include "engine/Reply.hpp"
#include "engine/ui/Gestures.hpp"
#include "growth/panels/AbilityPanelEditChara.hpp"
#include "growth/panels/AbilityPanelEditCharaList.hpp"
#include "growth/panels/AbilityPanelEditInfo.hpp"
#include "growth/panels/AbilityPanelEditPanelList.hpp"
#include "kit/skills/DetailWindows.hpp"
#include "records/master/message_ids_names.hpp"

namespace App
{

// The board of one coat. Points are planned panel by panel and cost nothing until they are confirmed.
class AbilityPanelEditWindow final : public TaskComponent
{
public:
    struct Setting
    {
        Callback<void(bool isChange)> OnClosePanelEdit; // whether points were confirmed
        int64_t TargetStyleId = 0;
        Callback<void(Ref<PlayerStyleData>)> OnOpenCharaInfo;
        List<Ref<PlayerStyleData>> SettingStyleData; // that the player can turn to; absent: all
    };

    void Initialize(Setting setting);
    bool IsIdle() const override { return TaskComponent::IsIdle() && !_isCommonMenu; }
    void OnTapBack();
    void Clear(); // until the next Initialize
    void SetCommonMenu(bool isOpen) { _isCommonMenu = isOpen; } // which has the input, then
    void UpdatePoints(); // after changes elsewhere
    int64_t GetTargetStyle() const { return _setting.TargetStyleId; }

    // The lesson: raises this panel by the player's hand. Whoever calls it has shut out all other input.
    Routine TutorialAbilityPanelUpgrade(Ref<const MstAbilityPanelSetRecord> panelSet);
    void ResetPanelEdit(); // everything can be tapped again

private:
    using WorkData = AbilityPanelWorkData;
    using Tab = MstAbilityPanelTabTypeEnum;

    void Bind(SceneFields& fields) override;
    void WhenCreated() override;

    int64_t GetUseablePoint() const;
    void ShowStyle();
    void UpdateDisp();
    bool Plan(WorkData* panel, int step);
    void OnTapClear();
    void OnTapAutoAssign();
    void OnTapInfoButton(WorkData* panel);
    void OnSwipe(const Swipe& swipe);
    void TurnTo(int64_t styleId);

    Routine Close();
    Reply<bool> AskToDrop(MstMessageTypeEnum question); // what is planned
    Routine ChangeStyle(int64_t styleId);
    Routine Execute();
    Reply<bool> Send();
    Routine ShowLevelUp(int64_t styleId);
    Routine PanelReset();
    Routine ShowNewPanels(Tab tab);

    Handle<SceneObject> _nullWindow, _swipeBlock, _willUseSelectedEffect;
    Handle<SceneObject> _tutorialRoot; // all buttons that have to do with the plan
    Handle<AbilityPanelEditChara> _abilityPanelEditChara;
    Handle<AbilityPanelEditCharaList> _abilityPanelEditCharaList;
    Handle<AbilityPanelEditPanelList> _abilityPanelEditPanelList;
    Handle<AbilityPanelEditInfo> _abilityPanelEditInfo;
    Handle<DetailWindows> _details;
    Handle<Gestures> _gestures;
    Handle<Label> _remainPointText, _willUsePointSumText;
    Handle<AppButton> _clearButton, _executeButton, _resetButton, _autoAssignButton;
    Ref<const Template> _levelUpCutIn, _newPanelCutIn;

    Setting _setting;
    int64_t _remainPoint = 0;
    bool _isChange = false, _isCommonMenu = false;
    bool _isPlanTaught = false; // the lesson asks for more Thread before it is sewn in
};

} // namespace App
