/*
 * Queues messages and brings them on screen one at a time, with a pause between two. The
 * ShowMessage family only fills _messageQueue; EachFrame takes from it, CreateItem builds the item
 * from the prefab of its kind, and PushUp moves the older ones out of its way. Items on screen
 * wait in _itemQueue until they report Finished and are destroyed from the front. Handles there
 * can be empty, so they are tested before use.
 */
#include "dungeon/hud/DungeonAutoMessageList.hpp"

#include "data/queries/dungeon/MstDungeonDropRecordExtensions.hpp"
#include "dungeon/core/FieldEscape.hpp"
#include "dungeon/Dungeon.hpp"
#include "engine/Clock.hpp"

#include <algorithm>

namespace App
{

HOVRA_COMPONENT(DungeonAutoMessageList)

void DungeonAutoMessageList::Bind(SceneFields& fields)
{
    fields.Bind(NAMED(_rootNormal, _messageItemPrefabs));
    fields.BindOptional(
        NAMED(_rootEscape, _spriteRecoverIcon, _spriteRescueItemIcon, _spriteSpiritMaterial, _dispTime));
}

// ---- what is told

void DungeonAutoMessageList::ShowMessageNormal(std::string text)
{
    ShowMessage({.MessageType = MessageType::Normal, .MessageText = std::move(text)});
}

void DungeonAutoMessageList::ShowMessageGetRecoverItem(std::string text)
{
    ShowMessage(
        {.MessageType = MessageType::GetRecoverItem, .PrefabKind = PrefabKind::GetIem, .MessageText = std::move(text)});
}

void DungeonAutoMessageList::ShowMessageGetRescueItem(std::string text)
{
    ShowMessage(
        {.MessageType = MessageType::GetRescueItem, .PrefabKind = PrefabKind::GetIem, .MessageText = std::move(text)});
}

// The model id serves twice: GetIconSprite finds the picture by it, and the item picks its rarity
// effect by it.
void DungeonAutoMessageList::ShowMessageGetWeapon(std::string text, int64_t modelId)
{
    ShowMessage({.MessageType = MessageType::GetWeapon,
        .PrefabKind = PrefabKind::GetIem,
        .MessageText = std::move(text),
        .ModelId = modelId});
}

void DungeonAutoMessageList::ShowMessageGetSpiritMaterial(std::string text)
{
    ShowMessage({.MessageType = MessageType::GetSpiritMaterial,
        .PrefabKind = PrefabKind::GetIem,
        .MessageText = std::move(text)});
}

void DungeonAutoMessageList::ShowMessageGetItem(std::string text, const Ref<ItemModel>& item)
{
    MessageData message{
        .MessageType = MessageType::GetItem, .PrefabKind = PrefabKind::GetIem, .MessageText = std::move(text)};
    message.ItemModel = item;
    ShowMessage(std::move(message));
}

void DungeonAutoMessageList::ShowMessageHelp(std::string text, const Ref<ItemModel>& item, bool isFloorBoss)
{
    // Goes as GetItem and differs in its prefab. DontClear and IsFloorBoss reach the item only if
    // there is an ItemModel, because CreateItem passes them on in that form alone.
    MessageData message{
        .MessageType = MessageType::GetItem, .PrefabKind = PrefabKind::RescueeHelp, .MessageText = std::move(text)};
    message.ItemModel = item;
    message.IsFloorBoss = isFloorBoss;
    message.DontClear = true;
    ShowMessage(std::move(message));
}

void DungeonAutoMessageList::ShowMessageWarning(std::string text)
{
    ShowMessage(
        {.MessageType = MessageType::Warning, .PrefabKind = PrefabKind::Warning, .MessageText = std::move(text)});
}

void DungeonAutoMessageList::ShowMessageRareEnemy(std::string text, int64_t symbolNo, bool eraseIcon)
{
    ShowMessage({.MessageType = MessageType::EnemyRare,
        .PrefabKind = PrefabKind::EnemyRare,
        .MessageText = std::move(text),
        .SymbolNo = symbolNo,
        .EraseIcon = eraseIcon});
}

void DungeonAutoMessageList::ShowMessageAlternateEnemy(std::string text, int64_t symbolNo)
{
    ShowMessage({.MessageType = MessageType::EnemyBA,
        .PrefabKind = PrefabKind::EnemyBA,
        .MessageText = std::move(text),
        .SymbolNo = symbolNo});
}

// ---- one after the other

void DungeonAutoMessageList::EachFrame()
{
    if (!_messageQueue.empty())
    {
        // Runs only while something waits. What is left of the pause after the last message
        // therefore still holds back the next, however much later it comes.
        if (_timer > 0)
            _timer -= Clock::DeltaTime();
        else
        {
            // The message is handed over by reference, so it has to stay in the queue until the
            // item is built.
            CreateItem(_messageQueue.front());
            _messageQueue.pop_front();
            _timer = _waitTime;
        }
    }
    // Only the oldest is looked at, one in a frame. An item that finishes before an older one
    // stays in the queue until that one has gone, which keeps the order that PushUp counts on.
    if (!_itemQueue.empty() && (!_itemQueue.front() || _itemQueue.front()->Finished))
    {
        if (_itemQueue.front())
            _itemQueue.front()->GetSceneObject()->Destroy();
        _itemQueue.pop_front();
    }
}

void DungeonAutoMessageList::CreateItem(const MessageData& message)
{
    const auto escape = Dungeon<FieldEscape>();
    // Chosen once for each item; those already on screen stay under the root they were made in.
    SceneObject* const root = _rootEscape && escape && escape->IsDungeonEscape() ? _rootEscape : _rootNormal;
    // Has to come before the size is lowered by one, which would wrap around at 0. The message is
    // dropped, since EachFrame pops it all the same.
    if (_messageItemPrefabs.empty())
        return;
    // A kind beyond the list takes the last prefab: with three of them, EnemyRare (3) uses index
    // 2.
    const size_t kind = std::min(size_t(message.PrefabKind), _messageItemPrefabs.size() - 1);
    DungeonAutoMessageItem* const item = Instantiate(_messageItemPrefabs[kind], root)->Get<DungeonAutoMessageItem>();
    // Before ShowMessage, which starts the clip according to this time.
    item->SetDispTime(_dispTime);
    if (message.ItemModel)
        item->ShowMessage(message.MessageType, message.MessageText, message.SymbolNo, message.ItemModel,
            message.IsFloorBoss, message.DontClear);
    else
        item->ShowMessage(message.MessageType, message.MessageText, message.SymbolNo,
            GetIconSprite(message.MessageType, message.ModelId), message.ModelId, message.EraseIcon);
    _itemQueue.push_back(item);
    PushUp();
}

void DungeonAutoMessageList::PushUp()
{
    constexpr float height = 50, seconds = 0.1f;
    // Three items get 100, 50 and 0, from the oldest to the newest. The newest isn't moved and
    // stays where its prefab puts it. Empty handles still take up a step.
    float offset = height * float(_itemQueue.size() - 1);
    for (const auto& item : _itemQueue)
    {
        if (item && offset > 0)
            item->SetOffset(offset, seconds);
        offset -= height;
    }
}

std::string DungeonAutoMessageList::GetIconSprite(MessageType type, int64_t modelId) const
{
    switch (type)
    {
    case MessageType::GetWeapon: return GetIconPath(Master().Get<MstTreasureModelRecord>(), modelId);
    case MessageType::GetRecoverItem:
    // An item comes here only without an ItemModel, and then borrows the recovery picture.
    case MessageType::GetItem: return _spriteRecoverIcon;
    case MessageType::GetRescueItem: return _spriteRescueItemIcon;
    case MessageType::GetSpiritMaterial: return _spriteSpiritMaterial;
    // An empty path makes the item hide its picture.
    default: return {};
    }
}

// DontClear saves only what is already on screen; messages still waiting all go. Survivors keep
// their height until the next item calls PushUp. With the timer at 0, a new message can appear in
// the next frame.
void DungeonAutoMessageList::Clear()
{
    const auto goes = [](const Handle<DungeonAutoMessageItem>& item)
    {
        if (item && !item->ClearEnable())
            return false;
        if (item)
            item->GetSceneObject()->Destroy();
        return true;
    };
    std::erase_if(_itemQueue, goes);
    _messageQueue.clear();
    _timer = 0;
}

bool DungeonAutoMessageList::IsDisplayEnemyMessage(int64_t symbolNo) const
{
    // Other kinds leave SymbolNo at 0, so the type is asked too. Both queues count: a foe is told
    // already while its message still waits.
    const auto isAbout = [symbolNo](MessageType type, int64_t symbol)
    { return symbol == symbolNo && (type == MessageType::EnemyRare || type == MessageType::EnemyBA); };
    return std::ranges::any_of(
               _messageQueue, [&](const auto& message) { return isAbout(message.MessageType, message.SymbolNo); })
        || std::ranges::any_of(
            _itemQueue, [&](const auto& item) { return item && isAbout(item->MessageType, item->SymbolNo); });
}

} // namespace App
