#include "core/Message.hpp"
#include "engine/ComponentClass.hpp"
#include "records/master/message_ids.hpp"
#include "records/master/web.hpp"
#include "title/AgreementDialogContent.hpp"

namespace App
{

// The terms of use, before the first login and whenever they have changed.
class TitleTosConfirmDialogContent final : public AgreementDialogContent
{
    void Bind(SceneFields& fields) override { fields.Bind(NAMED(_confirmText, _tosButton, _privacyPolicyButton)); }
    void WhenCreated() override
    {
        AgreementDialogContent::WhenCreated();
        AddPage(_tosButton, MstWebTypeEnum::TermsOfService);
        AddPage(_privacyPolicyButton, MstWebTypeEnum::PrivacyPolicy);
    }
    std::string Question() const override { return Message::Get(MstMessageTypeEnum::MsgTosAgreeAsk); }

    Handle<AppButton> _tosButton, _privacyPolicyButton;
};

HOVRA_COMPONENT(TitleTosConfirmDialogContent)

} // namespace App
