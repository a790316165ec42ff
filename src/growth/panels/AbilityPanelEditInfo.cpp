/*
 * Shows what the chosen panel gives at its current and its planned level, and turns presses on
 * plus and minus into planning steps. The level isn't changed here: Plan hands the step to OnPlan,
 * whose answer also decides whether a held button goes on repeating. UpdateDisp draws everything
 * from the stored work data, so it has to run again before a changed plan is seen.
 */
#include "growth/panels/AbilityPanelEditInfo.hpp"

#include "data/queries/ability/MstAbilityPanelRecordExtensions.hpp"
#include "data/queries/ability/MstAbilityPanelSetRecordExtensions.hpp"
#include "engine/ComponentClass.hpp"
#include "kit/marks/PanelPicture.hpp"
#include "records/user/chara.hpp"

namespace App
{

HOVRA_COMPONENT(AbilityPanelEditInfo)

using Type = MstAbilityPanelTypeEnum;

namespace
{

constexpr int32_t TaughtLevel = 3;

} // namespace

void AbilityPanelEditInfo::Bind(SceneFields& fields)
{
    fields.Bind(NAMED(_emblemImage, _panelSprites, _panelCategoryNameText, _panelNameText, _panelEffectText,
        _conditionText, _openConditionText, _beforeLevelText, _beforeParamText, _afterLevelText, _afterParamText,
        _afterLevelUpText, _afterParamUpText));
    fields.Bind(NAMED(
        _baseAfter, _baseUp, _reserveBase, _reservePointText, _plusButton, _minusButton, _lockCover, _infoButton));
}

void AbilityPanelEditInfo::WhenCreated()
{
    Connect(_plusButton, 1);
    Connect(_minusButton, -1);
    // The lock cover and the info button lead to the same info, so a locked panel can be looked up
    // too.
    for (AppButton* button : std::initializer_list<AppButton*>{_lockCover, _infoButton})
        UIUtil::AddListener(button,
            {this, [this]
                {
                    if (_workData)
                        OnTapInfo(_workData);
                }});
    UIUtil::SetDisplay(_reserveBase, false);
}

void AbilityPanelEditInfo::Connect(AppButton* button, int step)
{
    // A click plans one step, a hold starts Repeat, and letting go clears _isPress, which ends the
    // loop there.
    UIUtil::AddListener(button, {this, [this, step] { Plan(step); }});
    UIUtil::AddListenerHold(button, {this, [this, step] { Do({this, [this, step] { return Repeat(step); }}); }});
    UIUtil::AddListenerUp(button, {this, [this] { _isPress = false; }});
}

bool AbilityPanelEditInfo::Plan(int step) { return _workData && OnPlan(_workData, step); }

Routine AbilityPanelEditInfo::Repeat(int step)
{
    _isPress = true;
    // The step comes before the wait, so a hold acts at once and then about ten times a second. It
    // ends on release, when the component is disabled, or when a step is refused.
    while (_isPress && Plan(step))
        co_yield Seconds{PressIterationTime};
    _isPress = false;
}

Routine AbilityPanelEditInfo::TutorialPanelEdit()
{
    // Looks at the planned level, so it ends once level 3 is planned, without waiting for the plan
    // to be confirmed. Without work data it ends at once.
    while (_workData && _workData->GetWillLevel() < TaughtLevel)
        co_yield Frame();
}

std::string AbilityPanelEditInfo::GetLevelText(int32_t level) const
{
    // The top is tested first: with a MaxLv of 5, level 5 gives "Lv.Max", level 4 gives "Lv.4" and
    // level 0 gives an empty text.
    if (level >= _workData->SetRecord()->MaxLv)
        return "Lv.Max";
    return level < 1 ? "" : "Lv." + std::to_string(level);
}

std::string AbilityPanelEditInfo::GetValueText(int32_t level) const
{
    const MstAbilityPanelRecord& panel = *_workData->PanelRecord();
    switch (panel.PanelType)
    {
    case Type::SkillUp:
    case Type::SkillElementOpen: return GetSkillEffectText(panel, level);
    case Type::StatusUp: return GetStatusEffectText(panel, level);
    case Type::AbilityUp: return GetAbilityEffectText(panel, level);
    default: return "";
    }
}

void AbilityPanelEditInfo::Initialize(WorkData* workData, int64_t styleId, int64_t useablePoint)
{
    _workData = workData;
    _styleId = styleId;
    UpdateDisp(useablePoint);
}

void AbilityPanelEditInfo::UpdateDisp(int64_t useablePoint)
{
    // Emptied first because several of these are set only under conditions below and would
    // otherwise keep the words of the panel before.
    for (Label* label : std::initializer_list<Label*>{_panelCategoryNameText, _panelNameText, _panelEffectText,
             _conditionText, _openConditionText, _beforeLevelText, _beforeParamText, _afterLevelText, _afterParamText,
             _afterLevelUpText, _afterParamUpText})
        UIUtil::SetText(label, Text(""));
    if (!_workData)
        return;

    const WorkData& it = *_workData;
    const auto& panel = it.PanelRecord();
    const int32_t now = it.GetCurrentLevel(), will = it.GetWillLevel();
    const bool isOpen = it.IsOpen(), isOwn = !it.IsCommonByAnotherStyle();
    ShowPanelPicture(_emblemImage, _panelSprites, it.SetRecord());
    // The category line is left empty when it would only repeat the name line.
    if (const std::string name = GetPanelName(panel), info = GetInfoName(panel); name != info)
        UIUtil::SetText(_panelCategoryNameText, name);
    UIUtil::SetText(_panelNameText, GetInfoName(panel));
    UIUtil::SetText(_panelEffectText, GetEffectText(panel, _styleId, now, will));
    // A panel shared from another style stays locked until it has a level: open at level 0 it is
    // still locked, at level 1 it isn't. The style's own panel is locked only until it opens.
    const bool isLocked = !isOpen || (!isOwn && now == 0);
    if (!isOpen || !isOwn)
        UIUtil::SetText(isLocked ? _conditionText : _openConditionText,
            GetConditionText(*it.SetRecord(), _styleId, *it.PanelData()->Panel));

    if (it.PanelData()->IsUnlock)
    {
        UIUtil::SetText(_beforeLevelText, GetLevelText(now));
        UIUtil::SetText(_beforeParamText, GetValueText(now));
    }
    if (isOpen)
    {
        UIUtil::SetText(_afterLevelText, GetLevelText(will));
        UIUtil::SetText(_afterParamText, GetValueText(will));
        UIUtil::SetText(_afterLevelUpText, GetLevelText(will));
        UIUtil::SetText(_afterParamUpText, GetValueText(will));
    }
    // One of the two is shown at a time: from 2 to a planned 3 it is _baseUp, with 2 still planned
    // as 2 it is _baseAfter.
    UIUtil::SetDisplay(_baseUp, will > now);
    UIUtil::SetDisplay(_baseAfter, will <= now);

    UIUtil::SetText(_reservePointText, "+" + std::to_string(it.GetNextNeedPoint()) + "<size=60%>pt</size>");
    UIUtil::SetDisplay(_reserveBase, isOpen && isOwn && !it.IsMax());
    UIUtil::SetButtonInteractable(_plusButton, it.CheckLevelUp(useablePoint));
    // Minus works only while the plan holds points, so it goes dead once the plan is taken back.
    UIUtil::SetButtonInteractable(_minusButton, isOpen && isOwn && it.GetWillUsePoint() > 0);
    UIUtil::SetDisplay(_infoButton, panel->PanelType != Type::StatusUp && panel->PanelType != Type::Invalid);
    UIUtil::SetDisplay(_lockCover, isLocked);
}

} // namespace App
