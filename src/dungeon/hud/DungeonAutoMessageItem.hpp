#pragma once
#include "core/QelComponent.hpp"
#include "engine/ClipPlayer.hpp"
#include "engine/ui/Image.hpp"
#include "engine/ui/Label.hpp"
#include "records/user/item_model_names.hpp"

namespace App
{

class ItemModelIcon;
class RectTransInOut;

// One short message at the edge of the field. It leaves by itself.
class DungeonAutoMessageItem final : public QelComponent
{
public:
    enum class Type // what it is about
    {
        Normal,
        GetRecoverItem,
        GetWeapon,
        GetItem,
        GetRescueItem,
        GetSpiritMaterial,
        Warning,
        EnemyRare,
        EnemyBA
    };

    Type MessageType{};
    int64_t SymbolNo = 0; // of the foe that it is about
    bool Finished = false;
    bool ClearEnable() const { return !_dontClear; }

    void SetDispTime(float seconds) { _dispTime = seconds; } // 0: as long as its clip
    void ShowMessage(Type type, const std::string& message, int64_t symbolNo, const std::string& picture,
        int64_t treasureItemModelId, bool eraseIcon);
    void ShowMessage(Type type, const std::string& message, int64_t symbolNo, const Ref<ItemModel>& item,
        bool isFloorBoss, bool dontClear);
    void SetOffset(float offsetY, float seconds); // newer ones push it up

private:
    void Bind(SceneFields& fields) override;
    void EachFrame() override;
    void SetMessage(const std::string& message);
    void SetDisplayRarityEffect(int64_t treasureItemModelId);
    void Begin(Type type, int64_t symbolNo, std::string_view clip);
    Routine Display();

    Handle<Label> _message;
    Handle<ClipPlayer> _anim;
    Handle<RectTransInOut> _rectInOut;
    Handle<SceneObject> _rect, _nullIcon;
    Handle<Image> _imgIconBase, _imgIcon;
    Handle<ItemModelIcon> _itemModelIcon;
    Handle<SceneObject> _objEffRarity2, _objEffRarity3, _objEffRarity4, _objBaseCommon, _objBaseBoss;
    float _dispTime = 0, _shownFor = 0; // seconds
    std::string _playingClip;
    bool _dontClear = false;
};

} // namespace App
