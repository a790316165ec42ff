#include "data/master/MasterdataAccessor.hpp"
#include "dialogs/NowLoading.hpp"
#include "dialogs/Screen.hpp"
#include "engine/ComponentClass.hpp"
#include "engine/ui/Label.hpp"
#include "quest/QuestManager.hpp"
#include "records/master/quest.hpp"

namespace App
{

// Until quests can be played: which one it would be, and the way back.
class QuestSequence final : public Screen
{
    void Bind(SceneFields& fields) override
    {
        fields.Bind(NAMED(_name));
        fields.BindOperations(this, NAMED(&QuestSequence::OnTapBack));
    }
    void WhenStarted() override
    {
        const int64_t quest = QuestManager::Instance()->QuestStartData().QuestId;
        if (const auto row = MasterdataAccessor::Instance().Get<MstQuestRecord>().Get(quest))
            _name->Text = row->DisplayName;
        NowLoading::Instance()->Hide();
    }
    void OnTapBack() override { GoTo(SceneDefine::StaticScene::Home); }

    Handle<Label> _name;
};

HOVRA_COMPONENT(QuestSequence)

} // namespace App
