#pragma once
#include "art/sprites/SpriteManager.hpp"
#include "engine/ui/Label.hpp"
#include "kit/icons/ItemModelIcon.hpp"
#include "records/user/rescue.hpp"

namespace App
{

// A floor of the shaft, and who calls from there. Only the one that comes next leads anywhere: rescue/FloorIcon.json
class RescueFloorIcon final : public QelComponent
{
public:
    struct Setting
    {
        int64_t FloorIdx = 0;
        bool IsChallenging = false; // it comes next
        bool IsWaiting = false; // the player calls for help; nobody goes down
        RescueFloorClearState ClearStatus{};
        Ref<RescueRequestAppeal> AppealUser; // none: nobody calls
        Ref<ItemModel> RewardItemModel; // for whoever is here first; none: nothing, or nothing any more
        Callback<void(int64_t floorIdx)> OnClickMainCallback;
    };

    void Setup(Setting setting);
    bool IsChallenging() const { return _setting.IsChallenging; }

private:
    void Bind(SceneFields& fields) override;
    void WhenCreated() override;

    Handle<AppButton> _button;
    Handle<Label> _floorNumber, _textName;
    Handle<SceneObject> _objClear, _objReward, _objNext, _objNextEff, _objHelp, _bell, _bellLit;
    Handle<Image> _imgStyle;
    Handle<ItemModelIcon> _itemModelIcon;
    Colour _next, _others; // of the number
    Setting _setting;
    SpriteManager::LoadInfo _loadInfo;
};

} // namespace App
