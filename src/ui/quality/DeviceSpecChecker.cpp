/*
 * Proposes a graphics level by looking the device up in a table, and applies what else a row asks
 * for. GetGraphic collects the device's names, and GetGraphicImpl compares them with the rows
 * after ConvertCompareName has evened out both sides. The proposal carries the row it came from,
 * which is the kind of row that SetupCustom takes.
 */
#include "ui/quality/DeviceSpecChecker.hpp"

#include "base/Flags.hpp"
#include "core/define/ResolutionDefine.hpp"
#include "core/util/StringExtensions.hpp"
#include "data/master/MasterdataAccessor.hpp"
#include "engine/Platform.hpp"
#include "ui/UiHooks.hpp"

namespace App::DeviceSpecChecker
{

using Graphic = OptionData::Graphic;

namespace
{

// Makes spellings such as "Some Phone 5" and "somephone5" equal.
std::string ConvertCompareName(std::string_view name)
{
    return StringExtensions::ReplaceAll(StringExtensions::ToLower(name), " ", "");
}

// Whatever is neither Low nor Medium becomes High; rows with Invalid are skipped before they get
// here.
Graphic ConvertSpec(MstDeviceSpecEnum spec)
{
    return spec == MstDeviceSpecEnum::Low   ? Graphic::Low
        : spec == MstDeviceSpecEnum::Medium ? Graphic::Medium
                                            : Graphic::High;
}

} // namespace

Proposal GetGraphic()
{
    return GetGraphicImpl(Master().Get<MstDeviceAndroidRecord>(), AppFacts::DeviceModel(), AppFacts::GraphicsDevice(),
        AppFacts::OperatingSystem());
}

// The model says most, then the chip; among equals the later row counts.
Proposal GetGraphicImpl(const MasterTable<MstDeviceAndroidRecord>& records, std::string_view deviceModel,
    std::string_view gpuName, std::string_view osName)
{
    const std::string model = ConvertCompareName(deviceModel), gpu = ConvertCompareName(gpuName),
                      os = ConvertCompareName(osName);
    const MstDeviceAndroidRecord *byModel = nullptr, *byGpu = nullptr, *byOs = nullptr;
    for (const MstDeviceAndroidRecord& record : records)
    {
        const std::string name = ConvertCompareName(record.DeviceModel);
        // An empty name must not pass: it is found in every string, so as a system row it would
        // fit any device.
        if (record.Id <= 0 || record.Spec == MstDeviceSpecEnum::Invalid || name.empty())
            continue;
        // Name tells the kind of row, while DeviceModel holds the text to compare. Models and
        // chips must match in full, but a system only has to contain the text: "OS 12" fits "Some
        // OS 12.1".
        if (record.Name.find("GPU_TYPE") != std::string::npos)
            byGpu = name == gpu ? &record : byGpu;
        else if (record.Name.find("OS_TYPE") != std::string::npos)
            byOs = os.find(name) != std::string::npos ? &record : byOs;
        else
            byModel = name == model ? &record : byModel;
    }
    const MstDeviceAndroidRecord* record = byModel ? byModel : byGpu ? byGpu : byOs;
    // Without a match the defaults of Proposal hold: High, and no record.
    return record ? Proposal{ConvertSpec(record->Spec), records.Of(*record)} : Proposal{};
}

void SetupCustom(const MstDeviceAndroidRecord* record)
{
    if (!record)
        return;
    // The two flags are tested separately, so one row can ask for both.
    if (HasFlag(record->Custom, MstDeviceCustomFlags::ShaderCacheAutoClear))
        UiHooks::DeleteShaderCache();
    if (HasFlag(record->Custom, MstDeviceCustomFlags::ResolutionCustomize))
        ResolutionDefine::SetResolutionCustomizeData({{Graphic::Low, record->LowWidth},
            {Graphic::Medium, record->MediumWidth}, {Graphic::High, record->HighWidth}});
}

} // namespace App::DeviceSpecChecker
