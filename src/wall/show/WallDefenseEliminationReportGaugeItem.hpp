#pragma once
#include "engine/ClipPlayer.hpp"
#include "kit/icons/ItemModelIcon.hpp"

namespace App
{

// What a point of the report brings, below its gauge: wall/ReportGaugeItem.json
class WallDefenseEliminationReportGaugeItem final : public QelComponent
{
public:
    void Initialize(int64_t level, int64_t itemId, MstItemTypeEnum itemType);
    void PlayCompleteAnimation(bool isSkip);
    void SetNext(bool isNext);

private:
    void Bind(SceneFields& fields) override
    {
        fields.Bind(NAMED(_animation, _itemIcon, _nullItemImage, _number, _nullNext));
    }

    Handle<ClipPlayer> _animation; // "Default", "Get"
    Handle<ItemModelIcon> _itemIcon;
    Handle<SceneObject> _nullItemImage; // any trinket: nobody knows yet which one
    Handle<Label> _number;
    Handle<SceneObject> _nullNext;
};

} // namespace App
