#pragma once
#include "core/QelComponent.hpp"
#include "engine/ui/Image.hpp"
#include "kit/icons/StatusArrows.hpp"
#include "records/master/battle_names.hpp"

namespace App
{

// A kind of weapon, and how well it suits a quest.
class WeaponTypeIcon final : public QelComponent
{
public:
    using StatusType = App::StatusType;

    void Initialize(int64_t weaponCategoryId, StatusType type = StatusType::None);
    // Never an arrow down: a blow that isn't recommended does no harm.
    static StatusType CalcStatusType(MstAttributionEnum attribution, const List<MstAttributionEnum>& recommended);
    const Handle<Image>& MainImage() const { return _weaponTypeIconImage; }

private:
    void Bind(SceneFields& fields) override;

    Handle<Image> _weaponTypeIconImage;
    StatusArrows _arrows;
};

} // namespace App
