#pragma once
#include "core/QelComponent.hpp"
#include "engine/ClipPlayer.hpp"
#include "kit/icons/ItemModelIcon.hpp"

namespace App
{

// A point of the elimination report was reached, and what it brings.
class WallDefenseCutinEliminationClear final : public QelComponent
{
public:
    Routine In(int64_t level, int64_t itemId, MstItemTypeEnum itemType);
    Routine Out();

private:
    void Bind(SceneFields& fields) override { fields.Bind(NAMED(_animation, _text, _itemIcon)); }

    Handle<ClipPlayer> _animation; // "In", "Loop", "Out"
    Handle<Label> _text;
    Handle<ItemModelIcon> _itemIcon;
};

} // namespace App
