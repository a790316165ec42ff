#pragma once
#include "engine/ui/ScrollRect.hpp"
#include "ui/AppButton.hpp"
#include "wall/NotificationParam.hpp"
#include "wall/show/WallDefenseCutin.hpp"
#include "wall/show/WallDefenseMissionProgressTargetItem.hpp"

namespace App
{

// How far a foe that is gone has brought the day's chores: wall/MissionProgress.json
class WallDefenseMissionProgress final : public WallDefenseCutin
{
public:
    void Initialize(int64_t wdId, const NotificationParam& notificationParam);

private:
    void Bind(SceneFields& fields) override;
    void WhenCreated() override;
    Routine Play() override;
    Routine Add();

    Handle<AppButton> _button;
    Ref<const Template> _targetItem;
    Handle<SceneObject> _layoutGroup;
    Handle<ScrollRect> _scrollRect;
    Handle<ClipPlayer> _clearCutIn; // "Default"

    NotificationParam _notificationParam;
    std::vector<Handle<WallDefenseMissionProgressTargetItem>> _items;
    size_t _notified = 0; // the one of that foe's kind
    bool _isClosed = false;
};

} // namespace App
