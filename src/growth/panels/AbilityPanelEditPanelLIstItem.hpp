/*
 * Declares one place on the board and the flash that is laid over it. A cell is refilled rather
 * than replaced: Initialize hands it another panel, or null for an empty place, and Clear is that
 * null case. What it shows follows a state machine, while a tap is reported with the cell itself,
 * so the listener reads the panel from PanelWorkData.
 */
#pragma once
#include "core/StateMachine.hpp"
#include "growth/panels/AbilityPanelWorkData.hpp"
#include "kit/icons/CharacterIcon.hpp"
#include "ui/containers/Containers.hpp"
#include "ui/UIUtil.hpp"

namespace App
{

// A short flash over a panel.
class PanelEffect final : public QelComponent
{
public:
    void Play();

private:
    void Bind(SceneFields& fields) override { fields.Bind(NAMED(_animation)); }

    Handle<ClipPlayer> _animation; // "Default"
};

// A place on the board, with its panel as the player plans it: growth/PanelCell.json
class AbilityPanelEditPanelLIstItem final : public QelComponent
{
public:
    using WorkData = AbilityPanelWorkData;
    // The values between two resting states name both ends of the change, and Turn takes the clip
    // for it together with the state that follows.
    enum class State
    {
        Init,
        Close,
        CloseToOpen,
        Open,
        OpenToGet,
        Get,
        GetToMax,
        Max
    };
    enum class EffectType
    {
        Open,
        Fix,
        LevelUp,
        LevelMax
    };

    Callback<void(AbilityPanelEditPanelLIstItem*)> OnTapItem;
    // The list fills this from AbilityPanelPlan::Find, so it points into the plan and changes with
    // the tab that is shown.
    Handle<WorkData> PanelWorkData; // none: an empty place

    void Initialize(WorkData* workData);
    void Clear() { Initialize(nullptr); }
    // The list asks for Fix after an upgrade, the window for Open on panels that are new.
    void PlayEffect(EffectType type);
    State GetState() const { return _stateMachine.Current(); }

    void SetSelected(bool isSelected) { UIUtil::SetDisplay(_selected, isSelected); }
    void SetComBadge(bool isShown) { UIUtil::SetDisplay(_commonBadge, isShown); }
    void SetButton(bool isOn) { UIUtil::SetButtonInteractable(_button, isOn); }
    const Handle<AppButton>& GetButton() const { return _button; }

private:
    void Bind(SceneFields& fields) override;
    void WhenCreated() override;
    void EachFrame() override;
    void WhenDisabled() override;

    State ChooseState() const;
    void ShowLabels();
    void ShowCharaIcon();
    void SetLinkObj(bool playAnim);
    void Play(const char* clip) { UIUtil::Restart(_iconAnimation, clip); }
    Routine Turn(const char* clip, State next);

    Handle<SceneObject> _root, _lockBadge, _commonBadge, _linkOn, _linkOff, _selected, _nullReserve, _nullCharaIcon,
        _keyCharaIcon, _nullEffect;
    Handle<Label> _nameText, _levelText, _reservePointText;
    Handle<CharacterIcon> _characterIcon;
    Handle<AppButton> _button;
    Handle<Image> _panelIcon;
    Handle<SpriteContainer> _panelSprites;
    Handle<ClipPlayer> _iconAnimation, _linkAnimation;
    std::vector<Ref<const Template>> _effectTemplates; // by their types
    // One slot for each of the four EffectType values; another type needs a larger array.
    std::array<Handle<PanelEffect>, 4> _effects;

    StateMachine<State> _stateMachine{State::Init};
    bool _isChanged = false, _isLevelUp = false; // since the last frame
};

} // namespace App
