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
    void WhenCreated() override
    {
        [[maybe_unused]] static const bool areTextsThere =
            StreamingAssetsMaster::Load(); // not yet, if a scene runs alone
        if (const auto label = Get<Label>())
            label->Text = Message::Get(_message);
    }

    MstMessageTypeEnum _message = {};
};

HOVRA_COMPONENT(MessageText)

} // namespace App
