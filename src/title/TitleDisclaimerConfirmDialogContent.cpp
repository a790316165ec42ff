#include "core/Message.hpp"
#include "engine/ComponentClass.hpp"
#include "records/master/message_ids.hpp"
#include "records/master/web.hpp"
#include "title/AgreementDialogContent.hpp"

namespace App
{

// What has to be known before the book of a closed game is opened.
class TitleDisclaimerConfirmDialogContent final : public AgreementDialogContent
{
    void Bind(SceneFields& fields) override { fields.Bind(NAMED(_confirmText, _disclaimerButton)); }
    void WhenCreated() override
    {
        AgreementDialogContent::WhenCreated();
        AddPage(_disclaimerButton, MstWebTypeEnum::Disclaimer1);
    }
    std::string Question() const override { return Message::Get(MstMessageTypeEnum::MsgDisclaimerAgreeAsk); }

    Handle<AppButton> _disclaimerButton;
};

HOVRA_COMPONENT(TitleDisclaimerConfirmDialogContent)

} // namespace App
