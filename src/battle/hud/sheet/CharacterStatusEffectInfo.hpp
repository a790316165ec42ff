/*
 * Declares the list of a fighter's effects and ailments, and its rows. The list passes its tap
 * callback on to the rows, and each row calls it with its own text and position.
 */
#pragma once
#include "battle/hud/sheet/CharacterInfoItem.hpp"
#include "battle/hud/StatusEffectIcon.hpp"
#include "battle/rules/status/StatusAilmentData.hpp"
#include "battle/rules/status/StatusEffectData.hpp"
#include "engine/ui/ScrollRect.hpp"
#include "kit/Rows.hpp"

namespace App
{

class EntityStatus;

// Both overloads of Initialize() end in Show(), so the two kinds of row look and answer alike.
class CharacterStatusEffectInfoItem final : public CharacterInfoItem
{
public:
    void Initialize(const StatusEffectData& effect);
    void Initialize(const StatusAilmentData& ailment);

private:
    // Calls the base version too, which binds the button and the turn label.
    void Bind(SceneFields& fields) override;
    void Show(const std::string& sprite, int64_t turn, int32_t rank, const std::string& title, const std::string& text);

    Handle<StatusEffectIcon> _statusEffectIcon;
    Handle<Label> _textTitle, _textDescription;
};

// What makes a fighter better or worse just now, and then what ails them.
class CharacterStatusEffectInfo final : public QelComponent
{
public:
    // Set this before Initialize(), since the rows take it over there.
    Callback<void(std::string, Vector3)> OnClickAction;

    void Initialize(const EntityStatus& fighter);

private:
    void Bind(SceneFields& fields) override { fields.Bind(NAMED(_layoutGroup, _prefab, _scrollView)); }

    Handle<SceneObject> _layoutGroup;
    Ref<const Template> _prefab;
    Handle<ScrollRect> _scrollView;
    Rows<CharacterStatusEffectInfoItem> _list;
};

} // namespace App
