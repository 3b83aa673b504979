/*
 * Plays through the voice calls with timers instead of a service. FinishRecord puts off
 * DeliverRecognition to the next frame, and PlayVoice sets a timer that leads to EndPlayback.
 */
#include "media/voice/SimulatedVoiceBackend.h"

#include <random>
#include <utility>

#include "client/events/TimerManager.h"

namespace media {

using client::TimerManager;

SimulatedVoiceBackend::SimulatedVoiceBackend() : token_(std::to_string(std::random_device()())) {}

SimulatedVoiceBackend::~SimulatedVoiceBackend() {
    // Both timer entries point to this object and must not outlive it.
    TimerManager::Instance->Remove({this, &SimulatedVoiceBackend::DeliverRecognition});
    TimerManager::Instance->KillTimer(timer_);
}

bool SimulatedVoiceBackend::InitVoice(const VoiceSettings&, RecognitionCallback onRecognized) {
    onRecognized_ = std::move(onRecognized);
    return true;
}

int SimulatedVoiceBackend::BeginRecord(std::uint32_t& recordId) {
    lastPath_ = files_.Next(recordId);
    lastId_ = recordId;
    return 0;
}

int SimulatedVoiceBackend::FinishRecord() {
    TimerManager::Instance->CallNextFrame({this, &SimulatedVoiceBackend::DeliverRecognition});
    return 0;
}

void SimulatedVoiceBackend::DeliverRecognition() {
    const std::string number = std::to_string(lastId_);
    // With id 3 and token "77" the url is "voiceurl_377" and the text "hello test!!!3"; the code
    // keeps its default of 0.
    onRecognized_({.url = "voiceurl_" + number + token_, .filePath = lastPath_, .text = "hello test!!!" + number});
}

void SimulatedVoiceBackend::PlayVoice(const std::string& url) {
    StopVoice();
    current_ = url;
    RaiseStarted(url);
    timer_ = TimerManager::Instance->AddTimer({this, &SimulatedVoiceBackend::EndPlayback}, 3000, 1);
}

void SimulatedVoiceBackend::EndPlayback() {
    if (current_.empty()) return;
    last_ = std::exchange(current_, "");
    RaiseStopped(*last_);
}

int SimulatedVoiceBackend::StopVoice() {
    // The timer goes first, or it would later cut short the message that follows. EndPlayback then
    // raises the stop event at once, if something was playing.
    TimerManager::Instance->KillTimer(timer_);
    EndPlayback();
    return 0;
}

}  // namespace media
