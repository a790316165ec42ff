/*
 * Lists a fighter's abilities, one row for each description, and hides itself when there are none.
 * Each row shows name, type, turns and category, and gathers the element texts in _text.
 */
#include "battle/hud/sheet/CharacterAbilityInfo.hpp"

#include "battle/rules/status/EntityStatus.hpp"
#include "data/queries/ability/MstAbilityElementRecordExtensions.hpp"
#include "ui/UIUtil.hpp"

namespace App
{

HOVRA_COMPONENT(CharacterAbilityInfo)
HOVRA_COMPONENT(CharacterAbilityInfoItem)

void CharacterAbilityInfo::Initialize(const EntityStatus& fighter)
{
    const auto descriptions = fighter.GetAllAbilityDescriptionData();
    UIUtil::SetDisplay(this, !descriptions.empty());
    _list.Show(_prefab, _root, descriptions,
        [this](CharacterAbilityInfoItem* item, const AbilityDescriptionData& description)
        {
            item->Initialize(description);
            // Copied while the rows are filled, so the list's own OnClickAction must be set before
            // Initialize.
            item->OnClickAction = OnClickAction;
        });
}

void CharacterAbilityInfoItem::Bind(SceneFields& fields)
{
    CharacterInfoItem::Bind(fields);
    fields.Bind(NAMED(_textName, _textType, _abilityCategoryIcon));
}

void CharacterAbilityInfoItem::Initialize(const AbilityDescriptionData& description)
{
    UIUtil::SetText(_textName, description.Name);
    UIUtil::SetText(_textType, description.Type);
    SetTurn(description.Turn, description.Turn > 0);
    _text.clear();
    // Empty texts leave no blank line: "A", "" and "B" become two lines.
    for (const auto& element : description.AbilityElementDatas)
        if (const std::string text = element->FullText(); !text.empty())
            _text += text + "\n";
    // The first element alone decides the category; front() needs a list that is not empty.
    if (!description.AbilityElementDatas.empty())
        _abilityCategoryIcon->Initialize(
            GetAbilityCategoryRecord(description.AbilityElementDatas.front()->GetAbilityElementRecord()));
}

} // namespace App
