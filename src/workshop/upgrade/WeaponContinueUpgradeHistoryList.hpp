#pragma once
#include "core/QelComponent.hpp"
#include "engine/ClipPlayer.hpp"
#include "engine/ui/Label.hpp"
#include "records/master/weapon.hpp"

#include <array>
#include <deque>

namespace App
{

// One attempt of a run: how it went.
class WeaponUpgradeHistory final : public QelComponent
{
public:
    void SetUp(bool isSuccess, const MstWeaponUpgradeRecipeRecord& recipe);
    void PlayAnimation(const std::string& name) { _rootAnimation->Restart(name); }
    Routine WaitForPlayAnimation(std::string name);

private:
    void Bind(SceneFields& fields) override { fields.Bind(NAMED(_rootAnimation, _root, _logHistory)); }

    Handle<ClipPlayer> _rootAnimation; // "In" when it is new, "Move" or "Out" when it makes room, else "Default"
    std::array<Handle<SceneObject>, 2> _root; // the looks of success and failure
    std::array<Handle<Label>, 2> _logHistory;
};

// The last attempts of a run, the newest on top.
class WeaponContinueUpgradeHistoryList final : public QelComponent
{
public:
    void Clear();
    Routine AddResult(bool isSuccess, Ref<const MstWeaponUpgradeRecipeRecord> recipe); // once there is room

private:
    struct Result
    {
        bool IsSuccess = false;
        Ref<const MstWeaponUpgradeRecipeRecord> Recipe;
    };

    void Bind(SceneFields& fields) override { fields.Bind(NAMED(_historyList)); }
    void Show();

    std::vector<Handle<WeaponUpgradeHistory>> _historyList;
    std::deque<Result> _results;
};

} // namespace App
