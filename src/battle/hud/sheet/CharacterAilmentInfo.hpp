#pragma once
#include "core/QelComponent.hpp"
#include "engine/ui/Image.hpp"
#include "engine/ui/Label.hpp"
#include "kit/Rows.hpp"

namespace App
{

class EntityStatus;

class CharacterAilmentInfoItem final : public QelComponent
{
public:
    void Initialize(const std::string& sprite, const std::string& title, int64_t defense); // per ten thousand

private:
    void Bind(SceneFields& fields) override { fields.Bind(NAMED(_imageIcon, _textTitle, _textEffect)); }

    Handle<Image> _imageIcon;
    Handle<Label> _textTitle, _textEffect;
};

// How well a fighter resists whatever could ail them, in per cent.
class CharacterAilmentInfo final : public QelComponent
{
public:
    void Initialize(const EntityStatus& fighter);

private:
    void Bind(SceneFields& fields) override { fields.Bind(NAMED(_layoutGroup, _prefab)); }

    Handle<SceneObject> _layoutGroup;
    Ref<const Template> _prefab;
    Rows<CharacterAilmentInfoItem> _list;
};

} // namespace App
