/*
 * Packs samples into sound files in memory: one channel of plain 16-bit numbers as WAV, or two
 * channels compressed as Ogg Vorbis. ToWav writes a header of fixed size and then the samples,
 * while ToOgg passes blocks through the encoder and collects the finished pages.
 */
#include "SoundFiles.h"

#include <algorithm>
#include <cmath>
#include <stdexcept>

#include <vorbis/vorbisenc.h>

std::string ToWav(const Samples& samples) {
    std::string out;
    // Takes the first bytes of the value, which are the low ones WAV needs only on a machine that
    // stores the low byte first.
    const auto put = [&out](uint32_t value, size_t size) {
        out.append(reinterpret_cast<const char*>(&value), size);
    };
    const uint32_t size = static_cast<uint32_t>(samples.size()) * 2;
    out += "RIFF";
    // Counts what follows this field: 36 bytes of header and the samples. 1000 samples give 2000
    // and 2036, in a file of 2044 bytes.
    put(36 + size, 4);
    out += "WAVEfmt ";
    put(16, 4);
    put(1, 2);  // plain numbers
    put(1, 2);  // one channel
    put(soundRate, 4);
    put(soundRate * 2, 4);
    put(2, 2);
    put(16, 2);
    out += "data";
    put(size, 4);
    for (const float sample : samples)
        put(static_cast<uint32_t>(std::lround(std::clamp(sample, -1.0f, 1.0f) * 32767)), 2);
    return out;
}

std::string ToOgg(const Stereo& samples) {
    vorbis_info info;
    vorbis_info_init(&info);
    if (vorbis_encode_init_vbr(&info, 2, soundRate, 0) != 0)
        throw std::runtime_error("no sound can be packed here");
    vorbis_comment comment;
    vorbis_comment_init(&comment);
    vorbis_dsp_state state;
    vorbis_analysis_init(&state, &info);
    vorbis_block block;
    vorbis_block_init(&state, &block);
    ogg_stream_state stream;
    // A fixed stream number, where a random one would make the bytes differ from run to run.
    ogg_stream_init(&stream, 1);

    std::string out;
    ogg_page page;
    const auto take = [&] {
        out.append(reinterpret_cast<const char*>(page.header), static_cast<size_t>(page.header_len));
        out.append(reinterpret_cast<const char*>(page.body), static_cast<size_t>(page.body_len));
    };
    ogg_packet headers[3];
    vorbis_analysis_headerout(&state, &comment, &headers[0], &headers[1], &headers[2]);
    // The three headers are flushed out at once, because Vorbis wants the sound to begin on a new
    // page.
    for (ogg_packet& header : headers) ogg_stream_packetin(&stream, &header);
    while (ogg_stream_flush(&stream, &page) != 0) take();

    // Has to run until the encoder has no block left. Pages come out only when they are full; the
    // last flush writes the remainder.
    const auto pack = [&] {
        while (vorbis_analysis_blockout(&state, &block) == 1) {
            vorbis_analysis(&block, nullptr);
            vorbis_bitrate_addblock(&block);
            ogg_packet packet;
            while (vorbis_bitrate_flushpacket(&state, &packet) != 0) {
                ogg_stream_packetin(&stream, &packet);
                while (ogg_stream_pageout(&stream, &page) != 0) take();
            }
        }
    };
    // 10000 samples go in as 4096, 4096 and 1808. Both channels must hold Size() samples.
    for (size_t done = 0; done < samples.Size(); done += 4096) {
        const size_t count = std::min<size_t>(4096, samples.Size() - done);
        float** const buffer = vorbis_analysis_buffer(&state, static_cast<int>(count));
        std::copy_n(samples.left.data() + done, count, buffer[0]);
        std::copy_n(samples.right.data() + done, count, buffer[1]);
        vorbis_analysis_wrote(&state, static_cast<int>(count));
        pack();
    }
    // Zero samples tell the encoder that the sound is over, so it gives out what it still holds
    // and marks the last packet.
    vorbis_analysis_wrote(&state, 0);  // the end
    pack();
    while (ogg_stream_flush(&stream, &page) != 0) take();

    // The info goes last, since the encoder state refers to it.
    ogg_stream_clear(&stream);
    vorbis_block_clear(&block);
    vorbis_dsp_clear(&state);
    vorbis_comment_clear(&comment);
    vorbis_info_clear(&info);
    return out;
}
