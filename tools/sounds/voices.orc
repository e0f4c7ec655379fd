; The voices that recipes are played with. Each note brings:
;   p3 length   p4, p5 pitch in Hz at its begin and end   p6 volume   p7 attack and p8 hold, in seconds
;   p9, p10 cut what is higher and lower, in Hz, if above 0   p11 how much goes into the room   p12 pan, -1 to 1
sr = 44100
ksmps = 16
nchnls = 2
0dbfs = 1
seed 7

gaRoom init 0

; From the first pitch to the last, in equal musical steps.
opcode Glide, k, ii
  iFrom, iTo xin
  kPitch expseg iFrom, p3, iTo
  xout kPitch
endop

; Rises, stays, and dies away over the rest of the note.
opcode Swell, a, ii
  iAttack, iHold xin
  iRise = max(0.001, min(iAttack, p3 * 0.5))
  iStay = max(0.001, min(iHold, p3 - iRise - 0.005))
  aSwell transeg 0, iRise, 0, 1, iStay, 0, 1, p3 - iRise - iStay, -3, 0
  xout aSwell
endop

; What is struck rings by itself; here a part of it, for the given share of the note.
opcode Ring, a, ki
  kPitch, iShare xin
  aDecay transeg 1, p3 * iShare, -6, 0
  aWave oscili aDecay, kPitch
  xout aWave
endop

; The end of every voice: filters, loudness, place and room.
opcode Play, 0, aiiiii
  aTone, iVolume, iLow, iHigh, iRoom, iPan xin
  if iLow > 0 then
    aTone butterlp aTone, iLow
  endif
  if iHigh > 0 then
    aTone butterhp aTone, iHigh
  endif
  ; Nothing begins or ends with a click.
  aEdges linseg 0, 0.002, 1, p3 - 0.01, 1, 0.008, 0
  aTone *= aEdges * iVolume
  outs aTone * sqrt(0.5 - iPan * 0.5), aTone * sqrt(0.5 + iPan * 0.5)
  gaRoom += aTone * iRoom
endop
#define PLAY(TONE) #Play $TONE, p6, p9, p10, p11, p12#

; ---- Waves ----

instr sine
  aTone oscili Swell(p7, p8), Glide(p4, p5)
  $PLAY(aTone)
endin

instr triangle
  aTone vco2 1, Glide(p4, p5), 12
  aTone *= Swell(p7, p8)
  $PLAY(aTone)
endin

; Round like an old game's, without its edge.
instr square
  kPitch Glide p4, p5
  aTone vco2 0.6, kPitch, 10
  aTone tone aTone, kPitch * 3
  aTone *= Swell(p7, p8)
  $PLAY(aTone)
endin

; Air, blown around the pitch.
instr noise
  kPitch Glide p4, p5
  aAir rand 1, 0.5, 1
  aTone butterbp aAir, kPitch, kPitch * 0.6
  aTone butterbp aTone, kPitch, kPitch * 0.9
  aTone *= Swell(p7, p8) * 2
  $PLAY(aTone)
endin

; A small choir of one, singing "oo".
instr voice
  kTremble oscili 0.006, 5.5
  kPitch Glide p4, p5
  aCords vco2 0.5, kPitch * (1 + kTremble), 0
  aFirst butterbp aCords, 420, 160
  aSecond butterbp aCords, 900, 200
  aBody oscili 0.35, kPitch * (1 + kTremble)
  aTone = (aFirst * 1.6 + aSecond * 0.8 + aBody) * Swell(p7, p8)
  $PLAY(aTone)
endin

; A warm chord's bed.
instr pad
  kPitch Glide p4, p5
  aTone = vco2:a(0.3, kPitch * 1.003, 12) + vco2:a(0.3, kPitch * 0.997, 12) + oscili:a(0.3, kPitch * 0.5)
  aTone *= Swell(p7, p8)
  $PLAY(aTone)
endin

; ---- What is struck ----

; A marimba's wooden bar with a soft stick.
instr mallet
  kPitch Glide p4, p5
  aTone = Ring(kPitch, 1) + 0.22 * Ring(kPitch * 3.93, 0.25) + 0.07 * Ring(kPitch * 9.2, 0.08)
  $PLAY(aTone)
endin

; A small metal bar.
instr bell
  kPitch Glide p4, p5
  aTone = Ring(kPitch, 1) + 0.25 * Ring(kPitch * 2.76, 0.5) + 0.08 * Ring(kPitch * 5.4, 0.2)
  $PLAY(aTone)
endin

; A nylon string.
instr pluck
  kPitch Glide p4, p5
  aTone = Ring(kPitch, 1) + 0.55 * Ring(kPitch * 2.001, 0.7) + 0.34 * Ring(kPitch * 3.004, 0.45)
  aTone += 0.16 * Ring(kPitch * 4.01, 0.3) + 0.12 * Ring(kPitch * 5.02, 0.16)
  $PLAY(aTone)
endin

; A round string bass.
instr bass
  kPitch Glide p4, p5
  aTone = Ring(kPitch, 1) + 0.4 * Ring(kPitch * 2, 0.6) + 0.12 * Ring(kPitch * 3, 0.3)
  $PLAY(aTone)
endin

; Lips that open: the pitch jumps up to its place.
instr pop
  kJump transeg 0.45, min(0.06, p3 * 0.6), -1.5, 1, p3, 0, 1
  kPitch Glide p4, p5
  aTone = Ring(kPitch * kJump, 1) + 0.2 * Ring(kPitch * kJump * 2, 0.5)
  $PLAY(aTone)
endin

; A skin: the pitch falls into its place.
instr drum
  kFall transeg 3, min(0.07, p3 * 0.5), -4, 1, p3, 0, 1
  aTone = Ring(kFall * Glide(p4, p5), 1)
  $PLAY(aTone)
endin

; ---- The room ----

instr room
  aLeft, aRight reverbsc gaRoom, gaRoom, 0.62, 5000
  outs aLeft, aRight
  gaRoom = 0
endin
