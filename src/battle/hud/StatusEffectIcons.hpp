#pragma once
#include "battle/hud/StatusEffectIcon.hpp"
#include "battle/rules/status/EntityStatus.hpp"
#include "engine/Template.hpp"

namespace App
{

// What makes a fighter better or worse: an icon for each of these, in their order.
class StatusEffectIcons final : public QelComponent
{
public:
    enum class StatusEffectType
    {
        AttackUp,
        DefenseUp,
        EtcUp,
        AttackDown,
        DefenseDown,
        EtcDown,
        Count
    };

    void Initialize(EntityStatus* fighter);
    static std::optional<StatusEffectData> GetStatusEffectData(const EntityStatus& fighter, StatusEffectType type);

private:
    void Bind(SceneFields& fields) override;
    void UpdateIcons();
    void AddIcon(const StatusEffectData& effect);

    Ref<const Template> _statusEffectIcon;
    bool _showsBreak = false; // as one more, while it lasts
    Handle<EntityStatus> _fighter;
    std::vector<Handle<StatusEffectIcon>> _items;
};

} // namespace App
