#pragma once
#include "dungeon/core/FieldEscape.hpp"
#include "dungeon/core/FieldEvents.hpp"
#include "dungeon/core/FieldFoes.hpp"
#include "dungeon/core/FieldLottery.hpp"
#include "dungeon/core/FieldMenus.hpp"
#include "dungeon/core/FieldMiniMap.hpp"
#include "dungeon/core/FieldRecovery.hpp"
#include "dungeon/core/FieldRescue.hpp"
#include "dungeon/core/FieldRun.hpp"
#include "dungeon/core/FieldSpawning.hpp"
#include "dungeon/core/FieldTouches.hpp"
#include "dungeon/core/FieldViews.hpp"
#include "dungeon/core/FieldWays.hpp"
#include "ui/BackKey.hpp"

namespace App
{

// Through this one object all that stands on the field reaches the run. It is put together from its parts, each in a
// file of its own; ask for the part: Dungeon<FieldWays>().
class DungeonCore final : public FieldRun,
                          public FieldEvents,
                          public FieldViews,
                          public FieldWays,
                          public FieldSpawning,
                          public FieldLottery,
                          public FieldTouches,
                          public FieldFoes,
                          public FieldRecovery,
                          public FieldMenus,
                          public FieldMiniMap,
                          public FieldEscape,
                          public FieldRescue
{
public:
    void ClearDungeonStart(); // a run begins
    void SetBackKeyAcceptable(bool isAcceptable) { _backKeyUtil.SetAcceptable(isAcceptable); }

private:
    void Bind(SceneFields& fields) override;
    void OnAwake() override;
    void WhenEnabled() override;
    void WhenDisabled() override;
    void OnTapBackKey() {} // the key does nothing here

    BackKeyUtil _backKeyUtil;
};

} // namespace App
