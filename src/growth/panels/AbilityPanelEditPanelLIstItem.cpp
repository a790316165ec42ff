/*
 * Draws one panel of the board and moves its look through a state machine, from closed through
 * open and acquired to maxed. Initialize ties the cell to its work data, whose later changes only
 * raise flags. EachFrame takes the flags, lets ChooseState pick the next state, refreshes labels,
 * icon and link, and then updates the machine. Several changes within one frame thus cost a single
 * refresh.
 */
#include "growth/panels/AbilityPanelEditPanelLIstItem.hpp"

#include "audio/AudioManager.hpp"
#include "data/queries/ability/MstAbilityPanelRecordExtensions.hpp"
#include "data/rules/common/FieldOf.hpp"
#include "engine/ComponentClass.hpp"
#include "kit/marks/PanelPicture.hpp"
#include "records/Lookups.hpp"
#include "records/master/drama.hpp"

namespace App
{

HOVRA_COMPONENT(PanelEffect)
HOVRA_COMPONENT(AbilityPanelEditPanelLIstItem)

namespace
{

constexpr int64_t PlacesToRowBelow = 4;

// Whose story opens the panel; 0 when none does.
int64_t GetKeyCharaId(const MstAbilityPanelSetRecord* panelSet)
{
    const auto condition = GetCondId(panelSet);
    const bool isStory = condition && condition->CondType == MstAbilityPanelConditionTypeEnum::DramaSceneRead;
    return isStory ? FieldOf(GetDramaSceneId(condition), &MstDramaSceneRecord::KeyCharaId) : 0;
}

} // namespace

void PanelEffect::Play()
{
    // Shown first, because the cell hides its effects when it is disabled.
    UIUtil::SetDisplay(this, true);
    UIUtil::Restart(_animation, "Default");
}

void AbilityPanelEditPanelLIstItem::Bind(SceneFields& fields)
{
    fields.Bind(NAMED(_root, _lockBadge, _commonBadge, _linkOn, _linkOff, _selected, _nullReserve, _nullCharaIcon,
        _keyCharaIcon, _nullEffect));
    fields.Bind(NAMED(_nameText, _levelText, _reservePointText, _characterIcon, _button, _panelIcon, _panelSprites,
        _iconAnimation, _linkAnimation, _effectTemplates));
}

void AbilityPanelEditPanelLIstItem::WhenCreated()
{
    UIUtil::AddListener(_button, {this, [this] { OnTapItem(this); }});
    // Resting states play their clip and stay until another state is asked for; turning states run
    // Turn, which goes on to the given state by itself once the clip has ended.
    const auto rest = [this](State state, const char* clip)
    { _stateMachine.RegisterActions(state, {this, [this, clip] { Play(clip); }}, {}); };
    const auto turn = [this](State state, const char* clip, State next)
    { _stateMachine.Register(state, {this, [this, clip, next] { return Turn(clip, next); }}); };
    rest(State::Close, "CloseLoop");
    turn(State::CloseToOpen, "ToOpen", State::Open);
    rest(State::Open, "OpenLoop");
    turn(State::OpenToGet, "ToGet", State::Get);
    rest(State::Get, "GetLoop");
    // This step has no clip of its own: it sets off the effect and passes straight on to Max.
    _stateMachine.RegisterActions(State::GetToMax, {},
        {this, [this]
            {
                PlayEffect(EffectType::LevelMax);
                _stateMachine.Next(State::Max);
            }});
    rest(State::Max, "MaxLoop");
}

void AbilityPanelEditPanelLIstItem::Initialize(WorkData* workData)
{
    // Without this, the former data would go on flagging changes to a cell that now shows another
    // panel.
    if (PanelWorkData)
        PanelWorkData->OnChangeValue = {}; // of the tab before
    PanelWorkData = workData;
    // From Init, ChooseState picks resting states only, so a panel that has just been put here
    // doesn't replay the steps that led to its level.
    _stateMachine.Next(State::Init);
    UIUtil::SetDisplay(_root, bool(workData));
    for (SceneObject* part :
        std::initializer_list<SceneObject*>{_linkOn, _linkOff, _selected, _commonBadge, _nullReserve, _nullCharaIcon})
        UIUtil::SetDisplay(part, false);
    if (!workData)
        return;
    ShowPanelPicture(_panelIcon, _panelSprites, workData->SetRecord());
    UIUtil::SetText(_nameText, GetPanelName(workData->PanelRecord()));
    workData->OnChangeValue = {this, [this](bool isLevelUp)
        {
            _isChanged = true;
            // Gathered with "or", so a later change in the same frame can't wipe out a level gain.
            _isLevelUp |= isLevelUp;
        }};
    ShowLabels();
    ShowCharaIcon();
    SetLinkObj(false);
    _stateMachine.Next(ChooseState());
}

void AbilityPanelEditPanelLIstItem::EachFrame()
{
    // The flag is cleared before the work, and even when there is no data, so a change that comes
    // in during the refresh is kept for the next frame.
    if (std::exchange(_isChanged, false) && PanelWorkData)
    {
        const bool isLevelUp = std::exchange(_isLevelUp, false);
        _stateMachine.Next(ChooseState());
        ShowLabels();
        ShowCharaIcon();
        SetLinkObj(true);
        // Reaching the top is left out here because GetToMax plays its own effect.
        if (isLevelUp && PanelWorkData->IsGet() && !PanelWorkData->IsMax())
            PlayEffect(EffectType::LevelUp);
    }
    _stateMachine.Update();
}

void AbilityPanelEditPanelLIstItem::WhenDisabled()
{
    for (const Handle<PanelEffect>& effect : _effects)
        UIUtil::SetDisplay(effect, false);
}

// What comes next from the look that it has: every step upwards is seen.
AbilityPanelEditPanelLIstItem::State AbilityPanelEditPanelLIstItem::ChooseState() const
{
    const State now = _stateMachine.Current();
    if (!PanelWorkData->IsOpen())
        return State::Close;
    // A turning state also counts as its own start: a change that arrives during CloseToOpen asks
    // for CloseToOpen again instead of jumping to Open.
    if (!PanelWorkData->IsGet())
        return now == State::Close || now == State::CloseToOpen ? State::CloseToOpen : State::Open;
    // GetToMax is chosen only from Get; from any other look Max is taken directly.
    if (PanelWorkData->IsMax())
        return now == State::Get ? State::GetToMax : State::Max;
    return now == State::Open || now == State::OpenToGet ? State::OpenToGet : State::Get;
}

Routine AbilityPanelEditPanelLIstItem::Turn(const char* clip, State next)
{
    // Of the two turns, only the opening one has a sound and an effect.
    if (next == State::Open)
    {
        AudioManager::PlaySe(SeMap::BundleCue::Se_Open_Panel);
        PlayEffect(EffectType::Open);
    }
    co_yield UIUtil::WaitForPlayAnimation(_iconAnimation, clip);
    _stateMachine.Next(next);
}

void AbilityPanelEditPanelLIstItem::ShowLabels()
{
    // The level shown is the planned one, so it moves while points are still being planned.
    UIUtil::SetText(_levelText,
        "Lv." + (PanelWorkData->IsMax() ? std::string("Max") : std::to_string(PanelWorkData->GetWillLevel())));
    UIUtil::SetDisplay(_lockBadge, !PanelWorkData->IsOpen());
    UIUtil::SetDisplay(_nullReserve, PanelWorkData->GetWillUsePoint() > 0);
    UIUtil::SetText(_reservePointText, std::to_string(PanelWorkData->GetWillUsePoint()) + "<size=60%>pt</size>");
}

void AbilityPanelEditPanelLIstItem::ShowCharaIcon()
{
    // A panel shared from another style shows that style's icon, so no story character is looked
    // up for it. Either icon appears only while the panel is closed.
    const int64_t keyCharaId = PanelWorkData->IsCommonByAnotherStyle() ? 0 : GetKeyCharaId(PanelWorkData->SetRecord());
    const bool isShown = !PanelWorkData->IsOpen() && (PanelWorkData->IsCommonByAnotherStyle() || keyCharaId > 0);
    UIUtil::SetDisplay(_nullCharaIcon, isShown);
    UIUtil::SetDisplay(_keyCharaIcon, keyCharaId > 0);
    if (!isShown)
        return;
    if (keyCharaId > 0)
        _characterIcon->InitializeByCharaId({}, keyCharaId);
    else
        _characterIcon->InitializeByStyleId({}, PanelWorkData->PanelData()->Panel->StyleId);
}

// A thread leads to the panel right below, whole once that one is open.
void AbilityPanelEditPanelLIstItem::SetLinkObj(bool playAnim)
{
    const WorkData* child = PanelWorkData->LinkChild();
    // With a LayoutId of 6 the child has to be at 10; a child at 7 or 14 gets no thread at all.
    const bool isBelow =
        child && child->SetRecord()->LayoutId == PanelWorkData->SetRecord()->LayoutId + PlacesToRowBelow;
    // The old display is read before the next line changes it, so the animation runs only when the
    // thread has just become whole.
    const bool isOn = isBelow && PanelWorkData->IsLinkChildPanelOpen(), wasOn = UIUtil::IsDisplayHierarchy(_linkOn);
    UIUtil::SetDisplay(_linkOn, isOn);
    UIUtil::SetDisplay(_linkOff, isBelow && !isOn);
    if (playAnim && isOn && !wasOn)
        UIUtil::Restart(_linkAnimation, "Default");
}

void AbilityPanelEditPanelLIstItem::PlayEffect(EffectType type)
{
    if (!UIUtil::IsDisplayHierarchy(_iconAnimation))
        return;
    Handle<PanelEffect>& effect = _effects[size_t(type)];
    // Each type of effect is made on its first use and then kept, so later plays restart the same
    // object.
    if (!effect)
        effect = Instantiate<PanelEffect>(_effectTemplates.at(size_t(type)), _nullEffect);
    effect->Play();
}

} // namespace App
