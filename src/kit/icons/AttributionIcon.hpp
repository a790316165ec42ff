#pragma once
#include "core/QelComponent.hpp"
#include "engine/ui/Image.hpp"
#include "kit/icons/StatusArrows.hpp"
#include "records/master/battle_names.hpp"
#include "ui/containers/Containers.hpp"
#include "ui/effects/QelUIDecorator.hpp"

namespace App
{

// An element or a kind of blow, and how well it suits what is recommended.
class AttributionIcon final : public QelComponent
{
public:
    using StatusType = App::StatusType;

    // `setColor` gives the sign the colour of its element, `isEnableNone` shows one for None, too.
    void Initialize(MstAttributionEnum attribution, StatusType type = StatusType::None, bool setColor = false,
        bool isEnableNone = false);
    static StatusType CalcStatusType(MstAttributionEnum attribution,
        const List<MstAttributionEnum>& recommendAttributions, MstAttributionEnum weaponAttribution = {});
    StatusType GetStatusType() const { return _type; }

    void SetSaturateStrength(float strength); // 1 is grey
    void SetIconAlha(float alpha);
    void SetScale(float x, float y);

private:
    void Bind(SceneFields& fields) override;

    Handle<SceneObject> _root;
    Handle<Image> _attributionIconImage;
    Handle<ColorContainer> _colorContainerAttributions;
    Handle<QelUIDecorator> _uiDecorator;
    StatusArrows _arrows;
    StatusType _type = StatusType::None;
};

} // namespace App
