/*
 * Declares the ability list of a fighter and its rows, which add name, type and category to the
 * common info item.
 */
#pragma once
#include "battle/hud/sheet/CharacterInfoItem.hpp"
#include "battle/rules/status/AbilityDescriptionData.hpp"
#include "kit/icons/AbilityCategoryIcon.hpp"
#include "kit/Rows.hpp"

namespace App
{

class EntityStatus;

class CharacterAbilityInfoItem final : public CharacterInfoItem
{
public:
    void Initialize(const AbilityDescriptionData& description);

private:
    // Binds the base item's fields as well as its own.
    void Bind(SceneFields& fields) override;

    Handle<Label> _textName, _textType;
    Handle<AbilityCategoryIcon> _abilityCategoryIcon;
};

// All abilities that a fighter has, by themselves or for some turns.
class CharacterAbilityInfo final : public QelComponent
{
public:
    // Takes a text and a position; Initialize copies it into each row, so set it first.
    Callback<void(std::string, Vector3)> OnClickAction;

    void Initialize(const EntityStatus& fighter);

private:
    void Bind(SceneFields& fields) override { fields.Bind(NAMED(_root, _prefab)); }

    Handle<SceneObject> _root;
    Ref<const Template> _prefab;
    Rows<CharacterAbilityInfoItem> _list;
};

} // namespace App
