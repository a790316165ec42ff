#pragma once
#include "core/QelComponent.hpp"
#include "engine/ClipPlayer.hpp"
#include "engine/ui/Label.hpp"
#include "hub/party/ClientPartyBattleResult.hpp"
#include "kit/Rows.hpp"

namespace App
{

// One value and by how much it rose: battle/LevelUpItem.json
class BattleResultLevelUpListItem final : public QelComponent
{
public:
    void Initialize(const Text& text, int64_t value);

private:
    void Bind(SceneFields& fields) override { fields.Bind(NAMED(_textParam, _textNum)); }

    Handle<Label> _textParam, _textNum;
};

// What somebody's new level is good for.
class BattleResultLevelUpList final : public QelComponent
{
public:
    void Initialize(const ClientPartyBattleResult::UnitResult& unitResult);
    Routine PlayAnimation();

private:
    void Bind(SceneFields& fields) override { fields.Bind(NAMED(_layoutGroup, _prefab, _animation)); }

    Handle<SceneObject> _layoutGroup;
    Ref<const Template> _prefab;
    Handle<ClipPlayer> _animation; // "Default" waits hidden, "In" shows them
    Rows<BattleResultLevelUpListItem> _items;
};

} // namespace App
