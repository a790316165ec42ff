#pragma once
#include "core/QelComponent.hpp"
#include "engine/SceneFields.hpp"
#include "hub/party/ClientPartyData.hpp"
#include "ui/AppButton.hpp"

#include <utility>

namespace App
{

// Whether a member uses the skill of their spirit, or the one that it would replace.
class CharaListSpiritSkillIcon final : public QelComponent
{
public:
    Callback<void()> OnTap;

    void Initialize(
        const ClientSkillRecord& spirit, const std::optional<ClientSkillRecord>& style, bool disable, bool inactive);
    std::pair<std::string, std::string> GetSkillName() const; // of the spirit, of the style

private:
    void Bind(SceneFields& fields) override { fields.Bind(NAMED(_button, _nullOn, _nullOff)); }
    void WhenCreated() override;

    Handle<AppButton> _button;
    Handle<SceneObject> _nullOn, _nullOff;
    std::optional<ClientSkillRecord> _spirit, _style;
};

} // namespace App
