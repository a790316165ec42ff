#pragma once
#include "art/sprites/SpriteManager.hpp"
#include "battle/BattleNews.hpp"
#include "core/QelComponent.hpp"
#include "core/util/ObjectPool.hpp"
#include "engine/ClipPlayer.hpp"
#include "engine/Tween.hpp"
#include "engine/ui/Label.hpp"
#include "kit/icons/AbilityCategoryIcon.hpp"

namespace App
{

// An ability that has worked, and whose it was.
class BattleInfoAbilityItem final : public QelComponent
{
public:
    static constexpr float Step = 28; // from one to the next
    Callback<void(BattleInfoAbilityItem*)> OnFinish;

    void Initialize(const AbilityTriggerInfoData& data);
    void SlideUp(); // makes room for another one

private:
    void Bind(SceneFields& fields) override;
    void EachFrame() override { _life.Update(); }
    Routine InOut(Handle<EntityStatus> owner);

    Handle<ClipPlayer> _clipPlayer; // on the part that slides
    Handle<Label> _textMessage;
    Handle<Image> _uiImage;
    Handle<AbilityCategoryIcon> _abilityCategoryIcon;
    SpriteManager::LoadInfo _loadInfo;
    int32_t _slide = 0; // steps so far
    Handle<Tween> _tweener;
    Coroutine _life;
};

// All of them, the newest one on top.
class BattleInfoAbility final : public QelComponent
{
public:
    static constexpr int BattleInfoAbilityItemNum = 14; // at once

    bool CreateItem(const AbilityTriggerInfoData& data); // false when there is no room

private:
    void Bind(SceneFields& fields) override { fields.Bind(NAMED(_nullRoot, _prefab)); }
    void WhenCreated() override { _objectPool.Initialize(_prefab, _nullRoot, BattleInfoAbilityItemNum); }
    void RemoveItem(BattleInfoAbilityItem* item);
    void FitPlace();

    Handle<SceneObject> _nullRoot;
    Ref<const Template> _prefab;
    ObjectPool<BattleInfoAbilityItem> _objectPool;
    std::vector<Handle<BattleInfoAbilityItem>> _items; // the oldest first
};

} // namespace App
