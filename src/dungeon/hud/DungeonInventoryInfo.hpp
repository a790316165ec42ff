#pragma once
#include "core/QelComponent.hpp"
#include "engine/ClipPlayer.hpp"
#include "engine/Template.hpp"
#include "engine/ui/Label.hpp"
#include "ui/AppButton.hpp"

namespace App
{

// A counter in the corner, and what flies there from where it was found.
class DungeonInventoryItem final : public QelComponent
{
public:
    Callback<void()> OnClickTreasureItem, OnCompleteTreasureGet; // it has arrived

    void SetNum(int64_t num);
    void StartTreasureGet(Vector2 pixel, bool playSe); // in the place of the one before

private:
    void Bind(SceneFields& fields) override;
    void WhenCreated() override;
    void WhenDisabled() override { ClearFlight(); }
    void ClearFlight();

    Handle<AppButton> _button;
    Handle<Label> _num;
    Ref<const Template> _eff; // the picture that flies here
    Handle<SceneObject> _objEff;
};

// What the crew has found on this run: chests, Knots, food. The last two are shown once there are any.
class DungeonInventoryInfo final : public QelComponent
{
public:
    void SetClickTreasure(const Callback<void()>& action) { _treasureItem->OnClickTreasureItem = action; }
    void SetCompleteTreasureGet(const Callback<void()>& action) { _treasureItem->OnCompleteTreasureGet = action; }
    void SetCompleteBondGet(const Callback<void()>& action);
    void SetTreasureNum(int32_t num) { _treasureItem->SetNum(num); }
    void SetBondNum(int64_t num);
    void SetFoodNum(int64_t num); // 0 keeps the count for later
    void StartTreasureGet(Vector2 pixel, bool playSe) { _treasureItem->StartTreasureGet(pixel, playSe); }
    void StartBondGet(Vector2 pixel);
    void StartFoodGet(); // one more

private:
    void Bind(SceneFields& fields) override;
    void WhenCreated() override;

    Handle<DungeonInventoryItem> _treasureItem, _bondItem;
    Handle<SceneObject> _foodItem;
    Handle<Label> _foodNumText;
    Handle<ClipPlayer> _foodAnim;
    int64_t _foodNum = 0;
};

} // namespace App
