/*
 * Fills a small window with a title, a line for the kind, a description and an icon, for an
 * ability, a key character or an ability panel. Both public ways in call Open of the base class,
 * which keeps the callback, and then write the labels. A panel that raises an ability is handed on
 * to Initialize, so its text is built in one place only, while a panel that raises a status writes
 * its own labels.
 */
#include "kit/skills/CharaInfoAbilityWindow.hpp"

#include "core/Message.hpp"
#include "data/queries/ability/MstAbilityElementRecordExtensions.hpp"
#include "data/queries/ability/MstAbilityPanelRecordExtensions.hpp"
#include "data/queries/ability/MstAbilityRecordExtensions.hpp"
#include "data/queries/chara/MstCharaRecordExtensions.hpp"
#include "records/master/ability.hpp"
#include "records/master/ability_panel.hpp"
#include "records/master/map.hpp"
#include "records/master/message_ids.hpp"
#include "ui/UIUtil.hpp"

namespace App
{

HOVRA_COMPONENT(CharaInfoAbilityWindow)

void CharaInfoAbilityWindow::Bind(SceneFields& fields)
{
    InformationWindow::Bind(fields);
    fields.Bind(NAMED(_abilitylName, _description, _abilityTypeInfoText, _iconImage, _iconSpriteContainer));
}

void CharaInfoAbilityWindow::Initialize(const Closed& callback, const Handle<SceneObject>& parent,
    const Ref<const MstAbilityRecord>& ability, int64_t styleId, const List<Ref<AbilityPanelData>>& abilityPanels,
    int32_t addLevel, AbilityType abilityType, const Ref<const MstWorldLayerRecord>& worldLayer)
{
    Open(callback, parent);
    ShowIcon("Panel04_Passive01");
    std::string name, description;
    if (ability)
    {
        const auto& master = Master();
        name = ability->DisplayName;
        // With a style, its panels and `addLevel` shape the elements. Without one they come from
        // the ability alone, and `abilityPanels` and `addLevel` have no effect.
        const auto elements = styleId > 0 ? GetAbilityElementList(ability, master, styleId, abilityPanels, addLevel)
                                          : GetAbilityElementDatas(GetAbilityElementList(ability, master), ability);
        // An element without text is skipped, so it leaves no blank line. The others each end in a
        // line break, the last one too: "A", "" and "B" give "A\nB\n".
        for (const AbilityElementData& element : elements)
            if (const std::string text = GetFullText(element.GetAbilityElementRecord(), element.AdditionalValue);
                !text.empty())
                description += text + "\n";
        ShowKind(abilityType);
    }
    else if (worldLayer && abilityType == AbilityType::KeyChara)
    {
        name = Message::Get(MstMessageTypeEnum::KeycharacterJudgement, {worldLayer->LayerName});
        description = Message::Get(MstMessageTypeEnum::KeyCharaSkillInfo, {worldLayer->LayerName});
        UIUtil::SetText(_abilityTypeInfoText, Message::Get(MstMessageTypeEnum::KeyCharacterSkill));
    }
    // With neither an ability nor a fitting world layer, both strings are still empty here.
    UIUtil::SetText(_abilitylName, name);
    UIUtil::SetText(_description, description);
}

void CharaInfoAbilityWindow::InitializeByAbilityPanel(const Closed& callback, const Handle<SceneObject>& parent,
    const Ref<const MstAbilityPanelRecord>& panel, int64_t styleId, int32_t level)
{
    if (!panel)
        return;
    Open(callback, parent);
    if (panel->PanelType == MstAbilityPanelTypeEnum::AbilityUp)
    {
        // The level goes in as `addLevel`, and no panels are handed over. An ability id without a
        // record fills in nothing.
        if (const auto ability = Master().Get<MstAbilityRecord>().Get(panel->AbilityId))
            Initialize(callback, parent, ability, styleId, {}, level, AbilityType::Normal, nullptr);
        return;
    }
    if (panel->PanelType != MstAbilityPanelTypeEnum::StatusUp)
        return;
    // The name of the status serves twice, as the title and as the start of the description,
    // before the effect at this level.
    const std::string name = GetDisplayName(panel->StatusType);
    UIUtil::SetText(_abilitylName, name);
    UIUtil::SetText(_abilityTypeInfoText, Message::Get(MstMessageTypeEnum::StatusUp));
    UIUtil::SetText(_description, name + " " + GetStatusEffectText(*panel, level));
    ShowIcon("Panel01_Status01");
}

void CharaInfoAbilityWindow::ShowKind(AbilityType abilityType)
{
    const auto show = [this](MstMessageTypeEnum text) { UIUtil::SetText(_abilityTypeInfoText, Message::Get(text)); };
    switch (abilityType)
    {
    case AbilityType::Normal: show(MstMessageTypeEnum::Ability); break;
    case AbilityType::Protection: show(MstMessageTypeEnum::ProtectionAbility); break;
    case AbilityType::PartyProtection: show(MstMessageTypeEnum::ProtectionPartyAbility); break;
    case AbilityType::FirstAttack: show(MstMessageTypeEnum::SpecialFirstAttack); break;
    // Nothing to write here: Initialize sets this label itself in its branch for a key character.
    case AbilityType::KeyChara: break;
    }
}

void CharaInfoAbilityWindow::ShowIcon(std::string_view name)
{
    // The image changes only if the container is there and knows the name; otherwise it keeps the
    // picture it had.
    if (std::string picture; _iconSpriteContainer && _iconSpriteContainer->TryGetSprite(name, picture))
        _iconImage->Picture = picture;
}

} // namespace App
