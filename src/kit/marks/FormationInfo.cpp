/*
 * Shows a formation's name and draws its places as a small flat map. FormationInfo finds the
 * layout for the record, then numbers the icon and moves the object at each index, so both lists
 * have to follow the order of the unit positions.
 */
#include "kit/marks/FormationInfo.hpp"

#include "art/battle/BattleFormation.hpp"
#include "data/rules/common/FieldOf.hpp"
#include "records/master/battle.hpp"
#include "records/master/common.hpp"
#include "ui/containers/Containers.hpp"
#include "ui/UIUtil.hpp"

namespace App
{

HOVRA_COMPONENT(FormationPositionIcon)
HOVRA_COMPONENT(FormationInfo)

void FormationPositionIcon::Initialize(int position)
{
    // A position beyond the pictures hides the image but still sets the number, which counts from
    // 1.
    const bool isShown = position < int(_iconSprite.size());
    UIUtil::SetDisplay(_iconImage, isShown);
    if (isShown)
        _iconImage->Picture = _iconSprite[size_t(position)];
    UIUtil::SetText(_number, std::to_string(position + 1));
}

void FormationInfo::Bind(SceneFields& fields)
{
    fields.Bind(NAMED(_formationText, _formationPosition, _formationBase, _formationPositionIcon));
}

void FormationInfo::Initialize(const Ref<const MstBattleFormationRecord>& formation)
{
    constexpr float StepOnMap = 35; // units of the canvas
    // Set before the layout is looked up, so it tells that Initialize ran, not that a map is
    // shown.
    _isInit = true;
    UIUtil::SetText(_formationText, Text(FieldOf(formation, &MstBattleFormationRecord::DisplayName)));
    const auto formations = KeepBuiltIn<BattleFormationSet>("battle/Formations");
    const auto layout = formation && formations ? formations->GetBattleFormation(formation) : nullptr;
    UIUtil::SetDisplay(_formationBase, layout != nullptr);
    if (!layout)
        return;
    // Stops at the shorter list.
    for (size_t i = 0; i < _formationPositionIcon.size() && i < _formationPosition.size(); ++i)
    {
        if (!_formationPositionIcon[i])
            continue;
        _formationPositionIcon[i]->Initialize(int(i));
        const Vector3 place = layout->GetPosition(MstPartyUnitPositionEnum(i)) * StepOnMap;
        // The layout's X and Z become the canvas's X and Y, so a place at X 2 and Z -1 lands at
        // (70, -35).
        _formationPosition[i]->GetTransform()->SetLocalPosition({place.X, place.Z, 0});
    }
}

} // namespace App
