#pragma once
#include "dialogs/Dialog.hpp"
#include "kit/marks/FormationInfo.hpp"
#include "kit/panels/SpiritProtectionItem.hpp"

namespace App
{

// How a party stands that a spirit protects, and what each place gains.
class SpiritInfoFormationDialogContent final : public QelComponent, public Dialog::IDialogContent
{
public:
    static Ref<Dialog::Setting> MakeSetting(const Ref<SpiritData>& spirit);
    void Initialize(const Ref<SpiritData>& spirit);

private:
    void Bind(SceneFields& fields) override { fields.Bind(NAMED(_formationInfo, _spiritProtections)); }

    Handle<FormationInfo> _formationInfo;
    std::vector<Handle<SpiritProtectionItem>> _spiritProtections; // by place
};

} // namespace App
