#include "core/Message.hpp"
#include "engine/ComponentClass.hpp"
#include "engine/IFilled.hpp"
#include "engine/SceneFields.hpp"
#include "engine/ui/Label.hpp"
#include "records/master/message_ids.hpp"
#include "storage/StreamingAssetsMaster.hpp"

namespace App
{

// A caption: gives the label beside it a text of the message table, until a screen writes another one.
class MessageText final : public Component, public IFilled
{
    void Bind(SceneFields& fields) override { fields.Bind(NAMED(_message)); }

    void WhenFilled() override
    {
        [[maybe_unused]] static const bool areTextsThere =
            StreamingAssetsMaster::Load(); // not yet, if a scene runs alone
        Show();
    }
    void WhenEnabled() override // the player may have chosen another language
    {
        if (const auto label = Get<Label>(); label && label->Text == _shown)
            Show();
    }
    void Show()
    {
        if (const auto label = Get<Label>())
            label->Text = _shown = Message::Get(_message);
    }

    MstMessageTypeEnum _message = {};
    std::string _shown;
};

HOVRA_COMPONENT(MessageText)

} // namespace App
