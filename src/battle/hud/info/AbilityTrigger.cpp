/*
 * Queues the abilities that the battle news reports and shows them one after another. Those with a
 * cut-in get a large item of their own, made here; the others go to BattleInfoAbility. Both ways
 * answer false when there is no room, and then the entry stays in front and is tried again next
 * frame.
 */
#include "battle/hud/info/AbilityTrigger.hpp"

#include "audio/AudioManager.hpp"
#include "ui/UIUtil.hpp"

namespace App
{

HOVRA_COMPONENT(AbilityTrigger)
HOVRA_COMPONENT(AbilityTriggerInfoItem)

void AbilityTrigger::Bind(SceneFields& fields)
{
    fields.Bind(NAMED(_nullRoot, _nullRootFirstAttack, _prefab, _battleInfoAbility));
}

void AbilityTrigger::WhenCreated()
{
    BattleNews::OnAbility.Add({this, [this](const AbilityTriggerInfoData& data) { _queue.push_back(data); }});
}

void AbilityTrigger::EachFrame()
{
    if (_queue.empty())
        return;
    const AbilityTriggerInfoData& first = _queue.front();
    // Popped only after it was taken, as first refers into the queue.
    if (first.CutIn ? CreateItem(first) : _battleInfoAbility->CreateItem(first))
        _queue.pop_front();
}

bool AbilityTrigger::CreateItem(const AbilityTriggerInfoData& data)
{
    // Room comes when InOut destroys the item at its end.
    if (_item)
        return false;
    _item = Instantiate<AbilityTriggerInfoItem>(_prefab, data.IsFirstAttack ? _nullRootFirstAttack : _nullRoot);
    _item->Initialize(data);
    return true;
}

void AbilityTriggerInfoItem::Bind(SceneFields& fields)
{
    fields.Bind(NAMED(_clipPlayer, _textMessage, _nullPrefab, _prefabs, _uiImage));
}

void AbilityTriggerInfoItem::Initialize(const AbilityTriggerInfoData& data)
{
    UIUtil::SetText(_textMessage, data.Text);
    // Without a category, or a prefab for it, the item goes undecorated.
    if (const auto decoration = data.Category ? _prefabs->GetPrefab(data.Category->ContainerName) : nullptr)
        Instantiate(decoration, _nullPrefab);
    _life.Start(InOut(data.EntityActor));
}

Routine AbilityTriggerInfoItem::InOut(Handle<EntityStatus> owner)
{
    AudioManager::PlaySe(SeMap::BundleCue::Se_Ability_CutIn);
    UIUtil::SetDisplay(_uiImage, false);
    UIUtil::SetDisplay(_clipPlayer, true);
    // The clip has to run on while hidden, because the item leaves, and the next cut-in can come,
    // only once it has ended.
    _clipPlayer->StopsWhenHidden = false;
    UIUtil::Restart(_clipPlayer, "Default");
    // Only owners in the player's group get a picture; for others, or none, the image stays
    // hidden.
    if (owner && owner->Group() == ActorGroup::Player)
        SpriteManager::SetStyleKneeUp(_uiImage, owner->GetId(), SpriteManager::CharaKneeUpPart::All, _loadInfo);
    co_yield UIUtil::WaitForNormalizedTime(_clipPlayer, "Default");
    GetSceneObject()->Destroy();
}

} // namespace App
