#pragma once
#include "dialogs/TaskComponent.hpp"
#include "growth/panels/AbilityPanelWorkData.hpp"
#include "ui/containers/Containers.hpp"

namespace App
{

// What the chosen panel does, now and as it is planned; here its points are planned.
class AbilityPanelEditInfo final : public TaskComponent
{
public:
    using WorkData = AbilityPanelWorkData;
    static constexpr float PressIterationTime = 0.1f; // seconds, while a button is held

    Callback<void(WorkData*)> OnTapInfo;
    Callback<bool(WorkData*, int step)> OnPlan; // a level more or less; false when it can't be

    void Initialize(WorkData* workData, int64_t styleId, int64_t useablePoint);
    void UpdateDisp(int64_t useablePoint);
    const Handle<AppButton>& GetUpButton() const { return _plusButton; }
    Routine TutorialPanelEdit(); // until the panel is planned high enough

private:
    void Bind(SceneFields& fields) override;
    void WhenCreated() override;
    void WhenDisabled() override { _isPress = false; }
    void Connect(AppButton* button, int step);
    bool Plan(int step);
    Routine Repeat(int step);
    std::string GetValueText(int32_t level) const;
    std::string GetLevelText(int32_t level) const;

    Handle<Image> _emblemImage;
    Handle<SpriteContainer> _panelSprites;
    Handle<Label> _panelCategoryNameText, _panelNameText, _panelEffectText;
    Handle<Label> _conditionText, _openConditionText; // on the lock, and without one
    Handle<Label> _beforeLevelText, _beforeParamText, _afterLevelText, _afterParamText;
    Handle<Label> _afterLevelUpText, _afterParamUpText; // what is planned, in the colour of a gain
    Handle<SceneObject> _baseAfter, _baseUp, _reserveBase;
    Handle<Label> _reservePointText;
    Handle<AppButton> _plusButton, _minusButton, _lockCover, _infoButton;

    Handle<WorkData> _workData;
    int64_t _styleId = 0;
    bool _isPress = false;
};

} // namespace App
