#pragma once
#include "engine/ui/Image.hpp"
#include "engine/ui/Label.hpp"
#include "kit/skills/InformationWindow.hpp"
#include "records/master/ability_names.hpp"
#include "records/master/ability_panel_names.hpp"
#include "records/master/map_names.hpp"
#include "records/user/chara_names.hpp"
#include "ui/containers/Containers.hpp"

namespace App
{

// What an ability does, in full, or a panel that makes somebody stronger.
class CharaInfoAbilityWindow final : public InformationWindow
{
public:
    enum class AbilityType
    {
        Normal,
        Protection, // of a spirit, by the place in the party
        PartyProtection, // of a spirit, for all
        KeyChara, // who leads in a town
        FirstAttack
    };

    // Without an ability it tells who leads in the town of a world layer.
    void Initialize(const Closed& callback, const Handle<SceneObject>& parent,
        const Ref<const MstAbilityRecord>& ability, int64_t styleId, const List<Ref<AbilityPanelData>>& abilityPanels,
        int32_t addLevel, AbilityType abilityType, const Ref<const MstWorldLayerRecord>& worldLayer);
    void InitializeByAbilityPanel(const Closed& callback, const Handle<SceneObject>& parent,
        const Ref<const MstAbilityPanelRecord>& panel, int64_t styleId, int32_t level);

private:
    void Bind(SceneFields& fields) override;
    void ShowKind(AbilityType abilityType);
    void ShowIcon(std::string_view name);

    Handle<Label> _abilitylName, _description, _abilityTypeInfoText;
    Handle<Image> _iconImage;
    Handle<SpriteContainer> _iconSpriteContainer;
};

} // namespace App
