/*
 * Drives one skill button: what it shows, whether it can be used, and how it answers a finger.
 * SetPlayerActor fills in the parts that stay the same, while EachFrame rechecks the status,
 * highlight and overdrive. A press runs as a coroutine from OnPointerDown to OnPointerUp; its
 * length decides between reading the description and a tap. The tap then selects or reserves the
 * skill, depending on whether it was highlighted before the press.
 */
#include "battle/hud/controls/SkillListItem.hpp"

#include "audio/AudioManager.hpp"
#include "battle/flow/NormalBattleSystem.hpp"
#include "core/Message.hpp"
#include "data/queries/ability/AbilityPanelUtil.hpp"
#include "engine/Clock.hpp"
#include "records/master/message_ids.hpp"
#include "records/master/skill.hpp"
#include "ui/UIUtil.hpp"

namespace App
{

HOVRA_COMPONENT(SkillListItem)

void SkillListItem::Bind(SceneFields& fields)
{
    fields.Bind(NAMED(_root, _nullNone, _skillIconImages, _textAp, _textHpCost, _nullHpCost, _attributionIcon,
        _skillDescription, _clipPlayer, _highlighted, _disabled, _active02));
    fields.BindOptional(NAMED(_textDisable, _nullSubDisable, _nullDisableStrong, _clipPlayerSelected, _odGauge,
        _spellLevelInfos, _nullBurstSlashSign));
}

void SkillListItem::WhenEnabled()
{
    PlayOut();
    UIUtil::SetDisplay(_clipPlayerSelected, false); // the last use ended the turn, and hid it half-way
}

// ---- what it shows

void SkillListItem::SetPlayerActor(PlayerActor* playerActor, const ClientSkillRecord* clientSkillRecord)
{
    _playerActor = playerActor;
    _skill = clientSkillRecord ? *clientSkillRecord : ClientSkillRecord();
    // A press begun on the old skill must not end as a tap on the new one; OnPointerUp ignores a
    // press that isn't running.
    _pressed.Stop();
    _isUsable = true;
    // IsEnable reads both members set above, so it has to come after them. Clearing the skill
    // makes a locked one look like an empty slot, and EachFrame then skips it.
    if (!IsEnable())
        _skill = {};
    UIUtil::SetDisplay(_root, bool(_skill.SkillRecord));
    UIUtil::SetDisplay(_nullNone, !_skill.SkillRecord);
    // Runs for an empty slot too, so that signs of the previous skill go away.
    ShowGames();
    if (_skill.SkillRecord)
        ShowSkill();
}

void SkillListItem::ResetState()
{
    if (_playerActor && _skill.SkillRecord)
        SetPlayerActor(_playerActor, &_skill);
}

// A skill of a panel that isn't open yet isn't offered at all.
bool SkillListItem::IsEnable() const
{
    if (!_skill.SkillRecord || !_playerActor)
        return false;
    const auto& master = Master();
    const int64_t styleId = _playerActor->PlayerStatus()->GetStyleId();
    const auto panel = AbilityPanelUtil::GetAbilityPanelSetRecord(_skill.SkillRecord, styleId, master);
    // A skill that belongs to no panel is always offered; otherwise the panel needs at least level
    // 1.
    return !panel
        || AbilityPanelUtil::GetPanelLevel(
               panel, styleId, _playerActor->PlayerStatus()->PartyUnitData()->AbilityPanels, master)
        > 0;
}

void SkillListItem::ShowSkill()
{
    constexpr int64_t PerCent = 100;
    const MstSkillRecord& skill = *_skill.SkillRecord;
    PlayerEntityStatus& status = *_playerActor->PlayerStatus();
    // Takes the present state as already heard, so UpdateOverDrive doesn't announce a gauge that
    // was ready before the button was filled.
    _isOverDriveMax = status.IsOverDriveReady();
    UIUtil::SetText(_textAp, std::to_string(GetCost(skill, status)));
    UIUtil::SetDisplay(_nullHpCost, skill.HpCost > 0);
    // Whole division drops the rest: a cost of 2550 shows as 25, and one of 50 as 0.
    UIUtil::SetText(_textHpCost, std::to_string(skill.HpCost / PerCent));
    ShowAttribution();
    ShowDescription();
    if (_odGauge)
        _odGauge->SetCharacter(&status);
    for (const auto& icon : _skillIconImages)
        icon->Initialize(_skill);
    UIUtil::SetDisplay(_nullSubDisable, !_skillIconImages.empty() && _skillIconImages.front()->IsValidSub());
}

void SkillListItem::ShowAttribution() const
{
    // The loop doesn't stop at a match, so the last damage element with attributions decides, by
    // its first one.
    auto shown = MstAttributionEnum::None;
    for (const SkillElementData& element : _skill.SkillElementDatas)
        if (const auto attributions = element.GetAttributions(); element.IsDamageElement() && !attributions.empty())
            shown = attributions.front();
    UIUtil::SetDisplay(_attributionIcon, shown != MstAttributionEnum::None);
    _attributionIcon->Initialize(shown, StatusType::None, true);
}

void SkillListItem::ShowDescription() const
{
    const MstSkillRecord* const skill = _skill.SkillRecord;
    const PlayerEntityStatus& status = *_playerActor->PlayerStatus();
    _skillDescription->SetSkillDescriptionData({.Name = skill->DisplayName,
        .Description = GetDescription(
            skill, {}, status.GetStyleId(), status.PartyUnitData()->AbilityPanels, status.GetSkillSlotEnum(*skill), 0),
        .SpiritId = _skill.SpiritId,
        .Area = GetAttackArea(skill)});
}

// Which game of the hand it may become, and how near that is.
void SkillListItem::ShowGames()
{
    const MstSkillRecord* skill = _skill.SkillRecord;
    for (const auto& info : _spellLevelInfos)
        info->SetPlayerActor(GetSpellId(skill) != 0 ? _playerActor : Handle<PlayerActor>());
    const bool hasStrokes = GetBurstSlashId(skill) != 0;
    // Created once, when first needed, and reused for later skills; a button without the optional
    // object goes without the sign.
    if (hasStrokes && !_burstSlashSign && _nullBurstSlashSign)
        _burstSlashSign = BattleCore::Create<BurstSlashSign>(_nullBurstSlashSign);
    UIUtil::SetDisplay(_burstSlashSign, hasStrokes);
    if (hasStrokes && _burstSlashSign)
        _burstSlashSign->Initialize(_playerActor);
}

void SkillListItem::ShowStatus(SkillStatus status)
{
    const bool isUsable = status == SkillStatus::Valid;
    _disabled->SetActive(!isUsable);
    for (const auto& icon : _skillIconImages) // the reason stands in its place
        icon->SetIconDisplay(isUsable);
    // The exchange comes first so that the flag is updated in every case. The sound needs a change
    // from unusable to usable on a button with a gauge; SetPlayerActor sets the flag to true, so a
    // fresh skill that is usable stays silent.
    if (!std::exchange(_isUsable, isUsable) && isUsable && _odGauge)
        AudioManager::PlaySe(SeMap::BundleCue::Se_OD_GaugeMax);
    // The new status is stored even when it is valid, so the same reason is written again if it
    // returns later. The text needs no clearing for a valid skill, as the disabled mark is already
    // off.
    if (std::exchange(_skillStatus, status) == status || isUsable)
        return;
    const bool isSaid = status != SkillStatus::NotEnoughOverDrive; // which its gauge shows
    UIUtil::SetText(_textDisable,
        !isSaid                                     ? ""
            : status == SkillStatus::NotEnoughBp    ? Message::Get(MstMessageTypeEnum::LackOfBp)
            : status == SkillStatus::NotEnoughMaxHp ? Message::Get(MstMessageTypeEnum::LackOfMaxHp)
            : status == SkillStatus::NotCondition   ? Message::Get(MstMessageTypeEnum::NotCondition)
                                                    : Message::Get(MstMessageTypeEnum::CannotActivate));
    UIUtil::SetDisplay(_nullDisableStrong, isSaid);
}

bool SkillListItem::IsHighlighted() const
{
    const CharacterActor* active = NormalBattleSystem::ActiveCharacter();
    const auto current = active ? active->CurrentSkillRecord() : nullptr;
    // Compared by Id, so two record objects for the same skill count as one.
    return current && _skill.SkillRecord && current->Id == _skill.SkillRecord->Id;
}

void SkillListItem::EachFrame()
{
    if (!_skill.SkillRecord || !_playerActor)
        return;
    const auto core = BattleCore::Instance();
    const bool isInvalid = core && core->InvalidSkill;
    UIUtil::SetDisplay(_root, !isInvalid);
    UIUtil::SetDisplay(_nullNone, isInvalid);
    // Advances UpdatePressed, so a press makes no progress while the checks above return early.
    _pressed.Update();

    const SkillStatus status = GetSkillStatus(*_skill.SkillRecord, *_playerActor->PlayerStatus());
    const bool isHighlighted = IsHighlighted();
    // Ready means that the next tap would use the skill at once: it is aimed with, valid, not
    // being pressed, and has a target in reach.
    const bool isReady = isHighlighted && status == SkillStatus::Valid && !_pressed.IsRunning()
        && _playerActor->IsTargetInArea(_skill.SkillRecord);
    ShowStatus(status);
    _highlighted->SetActive(isHighlighted);
    _active02->SetActive(isReady);
    UpdateOverDrive();
}

void SkillListItem::UpdateOverDrive()
{
    // The flag stays set until ShowSkill runs again, so the sound is heard once per filling of the
    // button.
    if (!_odGauge || _isOverDriveMax || !_playerActor->Status->IsOverDriveMax())
        return;
    _isOverDriveMax = true;
    AudioManager::PlaySe(SeMap::BundleCue::Se_OD_GaugeMax);
}

// ---- a finger

void SkillListItem::OnPointerDown(PointerEvent&)
{
    const auto system = NormalBattleSystem::Instance();
    if (!system || !system->IsUserInput() || !_skill.SkillRecord || _pressed.IsRunning())
        return;
    // Has to be read before the skill is made current below. Afterwards the button would count as
    // highlighted, and the first tap would already use the skill.
    _isInvoke = IsHighlighted();
    _tapTime = Clock::RealTime();
    if (CharacterActor* active = NormalBattleSystem::ActiveCharacter())
        active->SetCurrentSkillRecord(_skill.SkillRecord);
    _pressed.Start(UpdatePressed());
}

Routine SkillListItem::UpdatePressed()
{
    UIUtil::Restart(_clipPlayer, "Pressed");
    // A button that wasn't highlighted opens its description at once; a highlighted one waits 0.3
    // seconds, so a quick tap doesn't flash the window.
    if (_isInvoke) // the next tap would use it: this may be one
        co_yield Seconds(LongTapLength);
    _skillDescription->SetOpen(true);
    // Never ends by itself: IsRunning stays true until the finger lifts, which blocks a second
    // press and tells OnPointerUp that there is one to finish.
    while (true)
        co_yield Frame();
}

void SkillListItem::OnPointerUp(PointerEvent&)
{
    const auto system = NormalBattleSystem::Instance();
    if (!_pressed.IsRunning())
        return;
    _pressed.Stop();
    PlayOut();
    UIUtil::Restart(_clipPlayer, "Normal");
    // Released after 0.2 seconds it is a tap, after 0.3 or more it is not. Even then the skill
    // stays selected, since OnPointerDown has already done that.
    if (system && system->IsUserInput() && Clock::RealTime() - _tapTime < double(LongTapLength))
        Tap();
}

void SkillListItem::Tap()
{
    const auto system = NormalBattleSystem::Instance();
    using enum SeMap::BundleCue;
    // Comes before the other cases, so a skill that can't be invoked just gives the refusal sound,
    // even if it was highlighted.
    if (!CanInvoke(*_skill.SkillRecord, *_playerActor->PlayerStatus()))
        AudioManager::PlaySe(Pellor::SystemSe::Cue::Se_Cannot);
    else if (!_isInvoke)
        AudioManager::PlaySe(_playerActor->AutoMove() ? Se_Tap_Battle : Se_Switch);
    else
    {
        UIUtil::SetDisplay(_clipPlayerSelected, true);
        UIUtil::Restart(_clipPlayerSelected, "Default");
        // OnPointerUp has checked the system before calling, so it is used here without another
        // test. The sound then depends on reach: out of reach gives the plain tap, in reach the
        // overdrive sound if there is a gauge, and otherwise none from here.
        system->ReserveSkill(_skill.SkillRecord, _playerActor);
        if (!_playerActor->IsTargetInArea(_skill.SkillRecord)) // it walks there first
            AudioManager::PlaySe(Se_Tap_Battle);
        else if (_odGauge)
            AudioManager::PlaySe(Se_OD_Fix);
    }
}

} // namespace App
