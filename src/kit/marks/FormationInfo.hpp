#pragma once
#include "core/QelComponent.hpp"
#include "engine/ui/Image.hpp"
#include "engine/ui/Label.hpp"
#include "records/master/battle_names.hpp"

namespace App
{

// The number of a place in a formation.
class FormationPositionIcon final : public QelComponent
{
public:
    void Initialize(int position);

private:
    void Bind(SceneFields& fields) override
    {
        fields.Bind(NAMED(_iconImage, _iconSprite));
        fields.BindOptional(NAMED(_number));
    }

    Handle<Image> _iconImage;
    std::vector<std::string> _iconSprite;
    Handle<Label> _number; // where the pictures are without one
};

// How a party stands in battle: the formation's name, and a small map of its places.
class FormationInfo final : public QelComponent
{
public:
    void Initialize(const Ref<const MstBattleFormationRecord>& formation);
    bool IsInitialized() const { return _isInit; }

private:
    void Bind(SceneFields& fields) override;

    Handle<Label> _formationText;
    std::vector<Handle<SceneObject>> _formationPosition;
    Handle<SceneObject> _formationBase;
    std::vector<Handle<FormationPositionIcon>> _formationPositionIcon;
    bool _isInit = false;
};

} // namespace App
