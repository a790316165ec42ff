#pragma once
#include "core/QelComponent.hpp"
#include "engine/ClipPlayer.hpp"
#include "engine/SceneFields.hpp"
#include "engine/ui/Canvas.hpp"
#include "engine/ui/Label.hpp"
#include "ui/AppButton.hpp"

namespace App
{

struct QuestElementResultDungeonData;

// The player has a new rank, and what comes with it: results/RankUp.json
class ResultPlayerRankUp final : public QelComponent
{
public:
    struct Setting
    {
        int64_t BeforeRank = 0, AfterRank = 0;
        int64_t BeforeAp = 0, AfterAp = 0;
        int64_t BeforeWeaponNumMax = 0, AfterWeaponNumMax = 0;
        int32_t SortOrder = 0;
    };

    // Until the player has seen it. The second one only plays for a new rank.
    Routine PlayIn(Setting setting);
    Routine PlayIfRisen(const QuestElementResultDungeonData* dungeon, int32_t sortOrder);

private:
    struct ChangeParameter // hidden when nothing changes
    {
        Handle<Label> TextBefore, TextAfter;
        Handle<SceneObject> Obj;

        void Bind(SceneFields& fields) { fields.Bind(NAMED(TextBefore, TextAfter, Obj)); }
        void Setup(int64_t before, int64_t after) const;
    };

    void Bind(SceneFields& fields) override
    {
        fields.Bind(NAMED(_anim, _canvas, _btnOk, _paramRank, _paramApMax, _paramWeaponNumMax));
    }

    Handle<ClipPlayer> _anim; // "Default", "Out"
    Handle<Canvas> _canvas;
    Handle<AppButton> _btnOk;
    ChangeParameter _paramRank, _paramApMax, _paramWeaponNumMax;
    bool _onClickOk = false;
};

} // namespace App
