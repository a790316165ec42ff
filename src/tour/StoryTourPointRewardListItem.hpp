#pragma once
#include "engine/ClipPlayer.hpp"
#include "kit/icons/ItemModelIcon.hpp"
#include "records/user/item_model.hpp"

namespace App
{

// What a tour brings for so many points: tour/PointRewardListItem.json
class StoryTourPointRewardListItem final : public QelComponent
{
public:
    struct Setting
    {
        Ref<App::ItemModel> ItemModel;
        int64_t NeedPoint = 0;
        bool IsReceiveEnable = false; // the points are there
        bool IsReceived = false;

        bool IsWaiting() const { return IsReceiveEnable && !IsReceived; }
    };

    void Initialize(const Setting& setting);
    bool PlayReceiveAnimation(); // false unless it waits to be taken
    bool IsAnimationPlaying() const;

private:
    void Bind(SceneFields& fields) override;

    Handle<ItemModelIcon> _itemModelIcon;
    Handle<ClipPlayer> _animation; // "Loop_01" out of reach, "Loop_02" waits, "To_02_03" is taken, "Loop_03" was taken
    Handle<Label> _needPointText, _itemNameText, _itemNumText;
    bool _isWaiting = false;
};

} // namespace App
