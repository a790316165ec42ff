#include "core/Message.hpp"
#include "engine/ComponentClass.hpp"
#include "engine/SceneFields.hpp"
#include "engine/ui/Label.hpp"
#include "records/master/message_ids.hpp"
#include "storage/StreamingAssetsMaster.hpp"

namespace App
{

// A caption that no code sets: gives the label beside it a text of the message table.
class MessageText final : public Component
{
    void Bind(SceneFields& fields) override { fields.Bind(NAMED(_message)); }
    // Again whenever it is shown, since the player may have chosen another language; not over what a screen has
    // written.
    void WhenEnabled() override
    {
        [[maybe_unused]] static const bool areTextsThere =
            StreamingAssetsMaster::Load(); // not yet, if a scene runs alone
        const auto label = Get<Label>();
        if (label && (_shown.empty() || label->Text == _shown))
            label->Text = _shown = Message::Get(_message);
    }

    MstMessageTypeEnum _message = {};
    std::string _shown;
};

HOVRA_COMPONENT(MessageText)

} // namespace App
