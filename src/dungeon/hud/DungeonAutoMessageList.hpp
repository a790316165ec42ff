#pragma once
#include "dungeon/hud/DungeonAutoMessageItem.hpp"
#include "engine/Template.hpp"

#include <deque>

namespace App
{

// What happens on the way, in a line each: what was found, who has come. They come one after the other, the newest
// below.
class DungeonAutoMessageList final : public QelComponent
{
public:
    using MessageType = DungeonAutoMessageItem::Type;
    enum class PrefabKind // how it looks
    {
        Normal,
        GetIem,
        Warning,
        EnemyRare,
        EnemyBA,
        RescueeHelp
    };
    struct MessageData
    {
        App::DungeonAutoMessageList::MessageType MessageType{};
        App::DungeonAutoMessageList::PrefabKind PrefabKind{};
        std::string MessageText;
        int64_t ModelId = 0; // of the chest that stands for it
        int64_t SymbolNo = 0; // of the foe that it is about
        bool EraseIcon = false, IsFloorBoss = false, DontClear = false;
        Ref<App::ItemModel> ItemModel;
    };

    void ShowMessage(MessageData message) { _messageQueue.push_back(std::move(message)); }
    void ShowMessageNormal(std::string text);
    void ShowMessageGetRecoverItem(std::string text);
    void ShowMessageGetRescueItem(std::string text);
    void ShowMessageGetWeapon(std::string text, int64_t modelId);
    void ShowMessageGetSpiritMaterial(std::string text);
    void ShowMessageGetItem(std::string text, const Ref<ItemModel>& item);
    void ShowMessageHelp(std::string text, const Ref<ItemModel>& item, bool isFloorBoss); // stays when others go
    void ShowMessageWarning(std::string text);
    void ShowMessageRareEnemy(std::string text, int64_t symbolNo, bool eraseIcon);
    void ShowMessageAlternateEnemy(std::string text, int64_t symbolNo);

    void Clear();
    void SetWaitTime(float seconds) { _waitTime = seconds; } // between two
    void SetDispTime(float seconds) { _dispTime = seconds; }
    bool IsDisplayEnemyMessage(int64_t symbolNo) const; // it is told already

private:
    void Bind(SceneFields& fields) override;
    void EachFrame() override;
    void CreateItem(const MessageData& message);
    void PushUp();
    std::string GetIconSprite(MessageType type, int64_t modelId) const; // its path; empty for none

    Handle<SceneObject> _rootNormal, _rootEscape;
    std::vector<Ref<const Template>> _messageItemPrefabs; // by kind
    std::string _spriteRecoverIcon, _spriteRescueItemIcon, _spriteSpiritMaterial;
    std::deque<MessageData> _messageQueue;
    std::deque<Handle<DungeonAutoMessageItem>> _itemQueue; // the oldest first
    float _timer = 0, _dispTime = 0, _waitTime = 0.3f; // seconds
};

} // namespace App
