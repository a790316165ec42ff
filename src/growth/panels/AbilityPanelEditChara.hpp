/*
 * Declares the view of one style's character, with figure, names, level and icons. Initialize may
 * be called again for another style; Clear removes the figure but leaves labels and icons as they
 * are.
 */
#pragma once
#include "art/living/SpineManager.hpp"
#include "kit/icons/AttributionIcon.hpp"
#include "kit/icons/WeaponTypeIcon.hpp"
#include "kit/marks/RarityIconList.hpp"

namespace App
{

// Whose coat it is.
class AbilityPanelEditChara final : public QelComponent
{
public:
    void Initialize(int64_t styleId);
    void Clear();

private:
    void Bind(SceneFields& fields) override;

    Handle<SceneObject> _nullSpineChara;
    Handle<Label> _levelText, _styleNameText, _charaNameText;
    Handle<AttributionIcon> _attributionIcon;
    Handle<WeaponTypeIcon> _weaponTypeIcon;
    Handle<RarityIconList> _rarityIconList;
    SpineManager::LoadInfo _loadInfo;
    Handle<SceneObject> _spineObj;
};

} // namespace App
