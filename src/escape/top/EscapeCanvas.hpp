#pragma once
#include "escape/top/EscapeQuestListItem.hpp"
#include "events/EventTopCanvas.hpp"
#include "kit/coast/WorldMapBanner.hpp"
#include "quest/detail/QuestDetail.hpp"

namespace App
{

// The top of the Tideline: its caves, one below the other, and the crew that goes in.
class EscapeCanvas final : public EventTopCanvas
{
public:
    using Layer = MstEscapeLayerTypeEnum;

    Callback<void(int64_t dungeonId)> OnEnterQuest;
    Callback<void()> OnCallbackBanner;

    void Initialize(Ref<const MstEscapeRecord> escapeRecord);

private:
    void Bind(SceneFields& fields) override;
    void WhenCreated() override;

    void ShowCaves();
    std::string GetLock(const MstEscapeDungeonSetRecord& cave) const; // what has to be done first
    void ShowBanner();
    void ShowFooter() override;
    Ref<const MstEscapeDungeonSetRecord> GetCave(Layer layer) const;

    void OnTapQuestItem(Layer layer);
    Routine ShowQuestDetail(Layer layer);
    void SetUpQuestDetail(Layer layer, Answer<Layer> entered, Answer<bool> isBack);
    Layer GetNeighbour(Layer layer, int way) const; // that is open; after the last one comes the first
    Routine ShowFeatherDetail(Layer layer);
    Routine ShowPartyEdit();
    Routine ShowSpiritBuffInfo();

    Handle<Label> _crystalNumText;
    Handle<SceneObject> _badgeMission;
    Handle<WorldMapBanner> _commonBanner;
    std::vector<Handle<EscapeQuestListItem>> _escapeQuestListItem; // from the upper one down
    Handle<QuestDetail> _questDetail;

    Ref<const MstEscapeRecord> _escapeRecord;
};

} // namespace App
