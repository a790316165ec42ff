/*
 * Lists a unit's skills on buttons, with separate ones for its over drive, key character and first
 * attack, and opens the details of whichever is tapped. Show stores style, panels, layer and
 * ability in members; the tap callbacks read them later, so the listeners set once in WhenCreated
 * fit whoever was shown last.
 */
#include "crew/info/CharacterSkillPage.hpp"

#include "core/Message.hpp"
#include "data/queries/chara/MstCharaRecordExtensions.hpp"
#include "data/queries/style/MstPlayerStyleRecordExtensions.hpp"
#include "data/rules/style/StarsOfFate.hpp"
#include "engine/ComponentClass.hpp"
#include "hub/party/ClientPartyData.hpp"
#include "records/Lookups.hpp"
#include "records/master/ability.hpp"
#include "records/master/chara.hpp"
#include "records/master/map.hpp"
#include "records/master/message_ids.hpp"
#include "records/master/player_style.hpp"
#include "records/master/skill.hpp"
#include "ui/UIUtil.hpp"

#include <algorithm>

namespace App
{

HOVRA_COMPONENT(CharacterSkillPage)

void CharacterSkillPage::WhenCreated()
{
    using Type = DetailWindows::AbilityType;
    UIUtil::AddListener(_keyCharaButton,
        {this, [this] { _details->ShowAbility(nullptr, Type::KeyChara, _styleId, {}, 0, _keyLayer); }});
    UIUtil::AddListener(
        _firstAttackButton, {this, [this] { _details->ShowAbility(_firstAttack, Type::FirstAttack, _styleId); }});
}

void CharacterSkillPage::Show(const ClientPartyUnitData& unit, bool isDefault)
{
    const auto& master = Master();
    _styleId = unit.Style ? unit.Style->StyleId : 0;
    _abilityPanels = unit.AbilityPanels;
    ShowSkills(unit, isDefault);

    const auto chara = master.Get<MstCharaRecord>().Get(unit.Chara ? unit.Chara->CharaId : 0);
    _keyLayer = GetKeyCharacterWorldLayer(chara, master);
    UIUtil::SetDisplay(_keyCharaButton, bool(_keyLayer));
    if (_keyLayer)
        UIUtil::SetText(
            _keyCharaSkillName, Message::Get(MstMessageTypeEnum::KeycharacterJudgement, {_keyLayer->LayerName}));

    const auto first = GetFirstAttackAbility(GetStyleRecord(unit.Style), master);
    // The name comes from the first record, the details from the ability that it leads to; without
    // that ability the button stays hidden.
    _firstAttack = GetAbilityId(first, master);
    UIUtil::SetDisplay(_firstAttackButton, bool(_firstAttack));
    if (_firstAttack)
        UIUtil::SetText(_firstAttackName, first->DisplayName);
}

void CharacterSkillPage::ShowSkills(const ClientPartyUnitData& unit, bool isDefault)
{
    const auto style = GetStyleRecord(unit.Style);
    // Default skills come from the style alone; otherwise the unit's spirit and panels are passed
    // in too.
    auto skills = isDefault
        ? GetDefaultSkillRecordList(style)
        : GetSkillRecordList(style, unit.BlessingSpirit, _abilityPanels, true, unit.DisableSpiritSkill);
    // Sorted by slot; skills of the same slot keep the order in which they came.
    std::ranges::stable_sort(skills, {}, [](const auto& skill) { return skill.first; });
    // Buttons may still show the unit before, so they are hidden first and come back one by one as
    // skills fill them.
    for (const auto& button : _skillButtons)
        UIUtil::SetDisplay(button, false);
    UIUtil::SetDisplay(_overDriveButton, false);
    size_t shown = 0;
    for (const auto& [slot, skill] : skills)
    {
        if (slot == MstPlayerSkillSlotEnum::None || !skill.SkillRecord)
            continue;
        const bool isOverDrive = skill.SkillRecord->TriggerType == MstSkillTriggerTypeEnum::OverDrive;
        // Goes on instead of stopping when the buttons run out, as an over drive may still follow
        // and has a button of its own.
        if (!isOverDrive && shown == _skillButtons.size())
            continue;
        const auto button = isOverDrive ? _overDriveButton : _skillButtons[shown++];
        UIUtil::SetDisplay(button, true);
        // The slot is copied into the callback, since the loop's own is gone at the tap; style and
        // panels are read from the members then.
        button->OnTap = {this, [this, slot = slot](const Ref<const MstSkillRecord>& tapped, bool isOfSpirit)
            { _details->ShowSkill(tapped, slot, _styleId, _abilityPanels, 0, isOfSpirit); }};
        // An over drive isn't marked as a spirit's, whatever its SpiritId.
        button->Initialize({}, slot, skill.SkillRecord, _styleId, _abilityPanels, !isOverDrive && skill.SpiritId > 0);
    }
}

void CharacterSkillPage::Bind(SceneFields& fields)
{
    fields.Bind(NAMED(_skillButtons, _overDriveButton, _keyCharaButton, _firstAttackButton, _keyCharaSkillName,
        _firstAttackName, _details));
}

} // namespace App
