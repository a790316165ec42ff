#pragma once
#include "battle/hud/info/BattleInfoAbility.hpp"
#include "ui/containers/Containers.hpp"

#include <deque>

namespace App
{

// An ability that decides something, large, with whoever has it.
class AbilityTriggerInfoItem final : public QelComponent
{
public:
    void Initialize(const AbilityTriggerInfoData& data);

private:
    void Bind(SceneFields& fields) override;
    void EachFrame() override { _life.Update(); }
    Routine InOut(Handle<EntityStatus> owner);

    Handle<ClipPlayer> _clipPlayer;
    Handle<Label> _textMessage;
    Handle<SceneObject> _nullPrefab; // of what shines behind it,
    Handle<PrefabSet> _prefabs; // by category
    Handle<Image> _uiImage;
    SpriteManager::LoadInfo _loadInfo;
    Coroutine _life; // goes on after a scene that has hidden it
};

// Announces abilities in the order in which they worked: one a frame, and whoever waits for room holds up the others.
class AbilityTrigger final : public QelComponent
{
private:
    void Bind(SceneFields& fields) override;
    void WhenCreated() override;
    void EachFrame() override;
    bool CreateItem(const AbilityTriggerInfoData& data); // false while another one is shown

    Handle<SceneObject> _nullRoot, _nullRootFirstAttack;
    Ref<const Template> _prefab;
    Handle<BattleInfoAbility> _battleInfoAbility;
    std::deque<AbilityTriggerInfoData> _queue;
    Handle<AbilityTriggerInfoItem> _item;
};

} // namespace App
