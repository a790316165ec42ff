// What a lesson changes about the fight or the dungeon in which it takes place: templates/tutorial/setting.
#pragma once
#include "core/App.hpp"
#include "engine/Component.hpp"
#include "engine/SceneFields.hpp"
#include "records/master/common.hpp"

namespace App
{

class TutorialBattleSetting final : public Component
{
public:
    struct UnitSetting
    {
        void Bind(SceneFields& fields) { fields.Bind(NAMED(UnitPos, Order, Name)); }

        MstPartyUnitPositionEnum UnitPos{};
        int64_t Order = 0; // who acts when
        std::string Name;
    };

    bool IsSkipResult = true; // the fight ends without its last page
    std::vector<UnitSetting> UnitSettings;

    const UnitSetting* GetUnitSetting(MstPartyUnitPositionEnum position) const; // null when it says nothing of them

private:
    void Bind(SceneFields& fields) override { fields.BindOptional(NAMED(IsSkipResult, UnitSettings)); }
};

class TutorialDungeonSetting final : public Component
{
public:
    bool HideMinimap = false;
    bool IsAutoMove = false; // the crew walks by itself until that story was seen
    int64_t ReleaseAutoMoveDramaSceneId = 0;
    int OverrideIdleSubId = 0, OverrideRunSubId = 0; // other motions, above 0
    float OverrideRunSpdRate = 1;
    bool IsPlayMiasmaEffect = false, IsPlayRippleEffect = false; // around whoever leads
    bool IsDisableActionButton = false;
    int64_t DispIconOnlyGuestStyleId = 0; // is there, but doesn't walk along
    float GuestHpRate = 1;
    std::string GuestIconTemplateName; // the face of that guest, asleep; none: the usual one

private:
    void Bind(SceneFields& fields) override;
};

} // namespace App
