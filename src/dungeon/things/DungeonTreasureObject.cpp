/*
 * Holds a place for a chest or a loose thing, reports touches and starts the effect when it is
 * opened. SetModel looks for both kinds of script on the new model; each StartGet method hands the
 * one it needs to Open, which gives back null if the model is of the other kind. SetUpItemIcon
 * ties a sign to the place, and PlaceSign keeps it above.
 */
#include "dungeon/things/DungeonTreasureObject.hpp"

#include "dungeon/figures/DungeonCharaActor.hpp"
#include "dungeon/hud/ThingSigns.hpp"
#include "dungeon/things/TreasureLook.hpp"

namespace App
{

HOVRA_COMPONENT(DungeonTreasureObject)

void DungeonTreasureObject::Bind(SceneFields& fields)
{
    fields.Bind(NAMED(SymbolNo, _modelNode, _collider));
    fields.BindOptional(NAMED(IsAutoTarget, IsSearchTarget, AutoRunNo, IsExcludeStarMission, SummonList));
    fields.BindOperations(this, NAMED(&DungeonTreasureObject::OnEnter));
}

void DungeonTreasureObject::OnEnter(Collider* other)
{
    if (IsPlayer(other))
        OnTouch(this);
}

void DungeonTreasureObject::SetModel(const Ref<const Template>& source)
{
    // Without a source the present model stays as it is.
    if (!source || !_modelNode)
        return;
    if (_modelObj)
        _modelObj->Destroy();
    _modelObj = Instantiate(source, _modelNode);
    _modelScript = _modelObj->Get<DungeonTreasureEffect>();
    _itemModelScript = _modelObj->Get<DungeonTreasureItem>();
}

TreasureLook* DungeonTreasureObject::Open(TreasureLook* look)
{
    // Happens even when look is null: the place then takes no more touches, though it doesn't
    // count as opened.
    if (_collider)
        _collider->SetEnabled(false);
    // Only ever adds, so a later call for the wrong kind can't mark an opened place as closed.
    IsOpenTreasure |= look != nullptr;
    return look;
}

void DungeonTreasureObject::StartGetEffect(bool disp3DItem)
{
    if (auto* chest = Open(_modelScript))
    {
        chest->StartGetEffect(disp3DItem);
        // Inside the check, so the sign plays only along with a chest that is there.
        if (_statusIcon)
            _statusIcon->StartGetAnimation();
    }
}

void DungeonTreasureObject::StartGetItem()
{
    // The flag matters to chests alone; a DungeonTreasureItem keeps the empty ShowItem.
    if (auto* item = Open(_itemModelScript))
        item->StartGetEffect(false);
}

void DungeonTreasureObject::StartGetRescueRecover()
{
    if (auto* item = Open(_itemModelScript))
        item->StartGetRescueRecovery();
}

void DungeonTreasureObject::StartGetRescuePowerUp()
{
    if (auto* item = Open(_itemModelScript))
        item->StartGetRescuePowerUp();
}

// ---- the sign over it

void DungeonTreasureObject::SetUpItemIcon(DungeonTreasureStatusIcon* icon, const Ref<ItemModel>& item)
{
    _statusIcon = icon;
    // A null icon lets go of the former sign, and PlaceSign then does nothing.
    if (!icon)
        return;
    icon->SetItemIcon(item);
    DungeonCharaActor::AddCameraLateUpdate({this, &DungeonTreasureObject::PlaceSign});
    // Placed at once too, so the sign needn't wait for the next camera update.
    PlaceSign();
}

void DungeonTreasureObject::PlaceSign()
{
    if (_statusIcon)
        _statusIcon->ShowOver(GetCenter(), "TreasureStatusIcon_" + std::to_string(SymbolNo));
}

} // namespace App
