#include "core/util/Profile_TimeDiff.h"

#include "engine/Time.h"
#include "engine/platform/Log.h"
#include "engine/text/Format.h"

void InnerTimeDiff::Start(const std::string& arg) {
    Arg = arg;
    StartTime = Time::RealSinceStart();
}

void InnerTimeDiff::End() {
    const double difference = static_cast<double>(Time::RealSinceStart()) - static_cast<double>(StartTime);
    if (Log::IsDebugBuild() && difference > 0.001)
        Log::Info("TimeDiff In " + Arg + " : " + FormatDouble(difference));
}
