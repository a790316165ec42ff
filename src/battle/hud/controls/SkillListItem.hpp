#pragma once
#include "battle/hud/CardMark.hpp"
#include "battle/hud/controls/SkillDescription.hpp"
#include "battle/hud/OdGauge.hpp"
#include "battle/productions/spell/SpellLevelInfo.hpp"
#include "battle/productions/strokes/BurstSlashSign.hpp"
#include "data/queries/style/ClientSkillData.hpp"
#include "engine/ui/PointerEvent.hpp"
#include "kit/icons/AttributionIcon.hpp"
#include "kit/icons/SkillIconImage.hpp"

namespace App
{

class PlayerActor;

// A skill's button. The first tap aims with it and walks into reach, the second one uses it; a finger that rests there
// reads what it does.
class SkillListItem final : public QelComponent, public IPointerDown, public IPointerUp
{
public:
    static constexpr float LongTapLength = 0.3f; // seconds from which on a press is no tap

    void SetPlayerActor(PlayerActor* playerActor, const ClientSkillRecord* clientSkillRecord); // none: an empty slot
    void ResetState(); // the same again, as it is now
    void PlayOut() { _skillDescription->SetOpen(false); }
    Ref<const MstSkillRecord> SkillRecord() const { return _skill.SkillRecord; }

    void OnPointerDown(PointerEvent& event) override;
    void OnPointerUp(PointerEvent& event) override;

private:
    void Bind(SceneFields& fields) override;
    void WhenEnabled() override;
    void EachFrame() override;
    bool IsEnable() const; // its panel is open
    void ShowSkill();
    void ShowAttribution() const;
    void ShowDescription() const;
    void ShowGames();
    void ShowStatus(SkillStatus status);
    void UpdateOverDrive();
    bool IsHighlighted() const; // whoever acts aims with it
    Routine UpdatePressed();
    void Tap();

    Handle<SceneObject> _root, _nullNone; // a skill; the empty slot
    std::vector<Handle<SkillIconImage>> _skillIconImages;
    Handle<Label> _textAp, _textHpCost, _textDisable;
    Handle<SceneObject> _nullHpCost, _nullSubDisable, _nullDisableStrong;
    Handle<AttributionIcon> _attributionIcon;
    Handle<SkillDescription> _skillDescription;
    Handle<ClipPlayer> _clipPlayer, _clipPlayerSelected;
    Handle<CardMark> _highlighted, _disabled;
    Handle<CardMark> _active02; // another look, while the next tap uses it on the spot
    Handle<OdGauge> _odGauge; // only of the skill that takes overdrive
    std::vector<Handle<SpellLevelInfo>> _spellLevelInfos;
    Handle<SceneObject> _nullBurstSlashSign;
    Handle<BurstSlashSign> _burstSlashSign; // from the first skill on that has strokes

    Handle<PlayerActor> _playerActor;
    ClientSkillRecord _skill;
    SkillStatus _skillStatus = SkillStatus::Valid; // as it is shown
    bool _isUsable = true; // as its look says
    bool _isOverDriveMax = false; // and was heard
    bool _isInvoke = false; // it was highlighted when the press began
    double _tapTime = 0; // of that moment, in real time
    Coroutine _pressed;
};

} // namespace App
