#pragma once
#include "core/QelComponent.hpp"
#include "dungeon/things/DungeonDoorObject.hpp"
#include "engine/ClipPlayer.hpp"
#include "engine/ui/Label.hpp"
#include "records/user/item_model_names.hpp"

namespace App
{

class CommonItemIcon;

// Hangs over something of the field.
class ThingSign : public QelComponent
{
public:
    void SetDisplay(bool isShown);
    void ShowOver(Vector3 point, const std::string& name); // once the camera stands where it will draw from

protected:
    void Bind(SceneFields& fields) override { fields.Bind(NAMED(_rootTrans)); }
    void WhenCreated() override { SetDisplay(false); }

private:
    Handle<SceneObject> _rootTrans;
};

// Counts the seconds until something changes by itself.
class CountdownSign : public ThingSign
{
protected:
    void Bind(SceneFields& fields) override;
    bool ShowTimeUntil(float time); // of the run's clock; nothing in the last second

private:
    Handle<SceneObject> _timeRoot;
    Handle<Label> _timeText;
};

class DungeonDoorStatusIcon final : public CountdownSign
{
public:
    using DoorTimeSetting = DungeonDoorObject::DoorTimeSetting;
    void SetTimeCondition(const DoorTimeSetting& timeSetting) { _timeSetting = timeSetting; } // a time of 0 for none

private:
    void Bind(SceneFields& fields) override;
    void EachFrame() override;

    Handle<Label> _titleText;
    DoorTimeSetting _timeSetting;
};

class DungeonBlockStatusIcon final : public CountdownSign
{
public:
    void SetTimeCondition(float time) { _settingTime = time; }

private:
    void EachFrame() override { ShowTimeUntil(_settingTime); }

    float _settingTime = 0;
};

// What a chest has given.
class DungeonTreasureStatusIcon final : public ThingSign
{
public:
    void SetItemIcon(const Ref<ItemModel>& item);
    void StartGetAnimation();
    void EndGetAnimation();

private:
    void Bind(SceneFields& fields) override;
    void WhenCreated() override;

    Handle<SceneObject> _getRoot;
    Handle<CommonItemIcon> _itemIcon;
    Handle<ClipPlayer> _animation;
};

} // namespace App
