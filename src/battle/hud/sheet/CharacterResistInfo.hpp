#pragma once
#include "engine/ui/Label.hpp"
#include "kit/icons/AttributionIcon.hpp"
#include "kit/Rows.hpp"

namespace App
{

class EntityStatus;

class CharacterResistInfoItem final : public QelComponent
{
public:
    void Initialize(MstAttributionEnum attribution, int64_t rate); // per ten thousand that it takes more
    static std::string GetText(int64_t rate); // as a resistance, in per cent

private:
    void Bind(SceneFields& fields) override { fields.Bind(NAMED(_attributionIcon, _text)); }

    Handle<AttributionIcon> _attributionIcon;
    Handle<Label> _text;
};

// How well a fighter resists each element and each kind of blow.
class CharacterResistInfo final : public QelComponent
{
public:
    void Initialize(const EntityStatus& fighter);

private:
    void Bind(SceneFields& fields) override { fields.Bind(NAMED(_layoutGroup, _prefab)); }

    Handle<SceneObject> _layoutGroup;
    Ref<const Template> _prefab;
    Rows<CharacterResistInfoItem> _list;
};

} // namespace App
