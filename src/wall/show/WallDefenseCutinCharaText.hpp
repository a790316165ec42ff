#pragma once
#include "art/living/LivingPicture.hpp"
#include "base/Time.hpp"
#include "engine/ui/Label.hpp"
#include "records/master/wall_defense_names.hpp"
#include "wall/show/WallDefenseCutin.hpp"

namespace App
{

// The captain of the wall has something to say: wall/CutinCharaText.json
class WallDefenseCutinCharaText final : public WallDefenseCutin
{
public:
    void Initialize(const MstWdWaveScheduleRecord* lastWaveRecord, Time waveEndTime); // about a wave that is over
    void InitializeSimple(const std::string& message);

    // By the time that was left when the wave ended.
    static std::string GetMessage(const MstWdWaveScheduleRecord& wave, Time waveEndTime);

private:
    void Bind(SceneFields& fields) override;
    Routine Play() override;

    Handle<LivingPicture> _nullSpine;
    Handle<Label> _charaNameText, _messageText;
};

} // namespace App
