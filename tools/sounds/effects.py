"""The sound effects: for each audio area, every event with its loudness and its wave, or a list of takes."""

import numpy as np

from .synth import (bell, decay, edges, fold, glide, heartbeat, hertz, marimba, mix, noise, partials, piano, pluck,
                    reverb, swell, throb)


# How hard and how high the takes of a sound are struck that is heard all the time.
TOUCHES = [(1, 1), (0.8, 0.89), (0.9, 1.09), (0.75, 0.95)]


def takes(make):
    """The takes of a sound that `make` plays at a pitch."""
    return [touch * make(bend) for touch, bend in TOUCHES]


def tune(instrument, notes, step=0.07, held=0.1):
    """Notes one after another; "C5+E5" sounds together."""
    return reverb(mix(*[(i * step, instrument(note, held))
                        for i, chord in enumerate(notes.split()) for note in chord.split("+")]), 0.4, 0.15)


def repeat(wave, times, step):
    return mix(*[(i * step, wave) for i in range(times)])


def pop(start, end):
    return decay(glide(start, end, 0.09, (1, 0.2)), 0.025)


def click(frequency):
    return mix(partials(frequency, 0.06, [(1, 1, 0.008), (2.3, 0.4, 0.004)]), 0.4 * decay(noise(0.02, 2000, 8000), 0.003))


def knock(frequency):
    return partials(frequency, 0.25, [(1, 1, 0.04), (1.6, 0.6, 0.025), (2.9, 0.3, 0.012)])


def clink(frequency, ring=0.15):
    return partials(frequency, ring * 5, [(1, 1, ring), (1.51, 0.6, ring * 0.7), (2.76, 0.4, ring * 0.4)])


def bounce(wave):
    return mix(wave, (0.11, 0.45 * wave), (0.18, 0.2 * wave))


def whoosh(seconds, low, high):
    return swell(noise(seconds, low, high))


def beep(note, seconds=0.1):
    return edges(glide(hertz(note), hertz(note), seconds, (1, 0.12)), 0.005, 0.03)


def buzz(frequency, seconds):
    return edges(glide(frequency, frequency * 0.92, seconds, (1, 0.2, 0.4, 0.1, 0.2)), 0.008, 0.04)


def bubbles(count, seconds, low, high):
    random = np.random.default_rng(count)
    return mix(*[(at, random.uniform(0.4, 1) * pop(f, f * 1.9))
                 for at, f in zip(np.linspace(0, seconds, count, endpoint=False), random.uniform(low, high, count))])


def coins(count, bend=1):
    return mix(*[(i * 0.055, clink(bend * (2100 + i * 370 % 900), 0.06) * 0.92**i) for i in range(count)])


def sparkle(notes="C6 E6 G6 C7 E7"):
    return tune(bell, notes, 0.05)


def hum(frequency, harmonics):
    """One second of a whole number of cycles, which therefore loops."""
    return glide(frequency, frequency, 1, harmonics)


def siren():
    return swell(mix(*[(i * 0.22, beep(note, 0.24)) for i, note in enumerate(["A5", "F5"] * 2)]))


def common():
    return {
        "ButtonOnPurchase": (0.18, mix(knock(300), (0.04, 0.6 * coins(3)), (0.12, tune(bell, "G6 C7")))),
        "ButtonClaim": (0.55, tune(bell, "G5 C6 E6 G6")),
        "ButtonCancel": (0.4, tune(marimba, "E5 C5", 0.06, 0)),
        "RecruitmentFolderReveal": (0.55, mix(whoosh(0.35, 900, 5000), (0.25, 0.6 * sparkle("F5 A5 C6 F6")))),
        "GachaCardReveal": (0.6, mix(0.6 * whoosh(0.2, 1500, 7000), (0.12, sparkle()))),
        "ButtonUpgrade": (0.55, tune(marimba, "C5 E5 G5 C6+E6")),
        "GachaCardDuplicate": (0.5, tune(bell, "A5 A5 D6", 0.1)),
        "NewScreen": (0.12, tune(marimba, "G4 E4", 0.09, 0)),
        "ButtonWarning": (0.45, tune(marimba, "A4+Eb5 A4+Eb5", 0.13, 0)),
        "FolderMovement": (0.3, throb(whoosh(0.3, 1200, 6000), 24, 0.5)),
        "ButtonSelectSurgery": (0.4, mix(0.5 * click(1400), pop(620, 930))),
        "ButtonPause": (0.4, tune(marimba, "G5 D5", 0.08, 0)),
        "GoodFeedback": (0.18, tune(bell, "E6 A6", 0.08)),
        "ButtonSelectHospital": (0.4, takes(lambda bend: pop(480 * bend, 860 * bend))),
        "ButtonAccept_A": (0.4, [touch * mix(0.4 * pop(400 * bend, 700 * bend), tune(marimba, note, 0.05, 0))
                                 for (touch, bend), note in zip(TOUCHES, ["G5", "E5", "A5", "D5"])]),
        **{f"ButtonAccept_{letter}": (0.4, mix(0.4 * pop(400, 700), tune(marimba, notes, 0.05, 0)))
           for letter, notes in zip("BCDEFGHIJ", ["A5", "C6", "E5 G5", "G5 C6", "D5 A5", "C5 G5", "A5 D6", "E5 C6",
                                                  "C6 E6"])},
        "BoostPatientsGenerator": (0.5, mix(0.3 * swell(glide(300, 900, 0.3)), (0.2, sparkle("D5 F#5 A5 D6")))),
        "BoostBeds": (0.5, mix(0.3 * swell(glide(260, 780, 0.3)), (0.2, sparkle("F5 A5 C6 F6")))),
        "BoostBreakRoomEnergyRegen": (0.5, mix(0.5 * bubbles(5, 0.25, 400, 800), (0.2, sparkle("G5 B5 D6 G6")))),
        "StaffTransferAirplane": (0.45, swell(noise(2.2, 150, 1400) + 0.15 * glide(520, 330, 2.2, (1, 0.4)))),
        "CorrectAction": (0.45, tune(marimba, "C6 G6", 0.07, 0)),
        "IncorrectAction": (0.35, mix(buzz(196, 0.1), (0.12, buzz(165, 0.18)))),
        "MinigameCompleted": (0.65, tune(bell, "F5 A5 C6 A5 C6 F5+A5+F6", 0.13, 0.5)),
        "StarAchieved": (0.55, sparkle("A5 E6 A6 C#7")),
        "ItemPickedUp": (0.4, takes(lambda bend: pop(380 * bend, 1000 * bend))),
        "PlacingItem": (0.4, mix(knock(260), 0.5 * pop(600, 320))),
        "ResourceConsumed": (0.4, takes(lambda bend: bubbles(3, 0.24, 300 * bend, 520 * bend))),
        "MachineRunning": (0.16, throb(hum(110, (1, 0.5, 0.25, 0.12)) + 0.6 * noise(1, 300, 1500), 6, 0.4)),
        "TrashingItem": (0.4, mix(throb(whoosh(0.2, 1000, 6000), 40), (0.16, knock(150)))),
        "ChoppingBoard": (0.4, repeat(knock(520), 4, 0.13)),
        "UnlockMachnie": (0.5, mix(click(900), (0.08, click(1300)), (0.15, sparkle("C6 G6 C7")))),
        "Buyoff": (0.5, mix(0.6 * coins(4), (0.15, tune(marimba, "G5 C6")))),
    }


def hospital():
    return {
        "CollectDepartmentCash": (0.3, takes(lambda bend: reverb(coins(6, bend)))),
        "OperatingRoom": (0.35, mix(repeat(beep("B5", 0.08), 2, 0.45), (0.2, 0.5 * clink(2600, 0.06)))),
        "ExaminationRoom": (0.5, repeat(heartbeat(), 2, 0.6)),
        "BreakRoom": (0.35, mix(bubbles(9, 0.5, 350, 800), (0.55, repeat(0.5 * clink(3000, 0.04), 2, 0.12)))),
        "AmbulanceGarage": (0.3, siren()),
        "Ward": (0.28, tune(piano, "E5 C5", 0.3, 0.4)),
        "Reception": (0.4, reverb(clink(1980, 0.3))),
        "ICU": (0.3, mix(repeat(beep("E6", 0.07), 3, 0.3), 0.4 * whoosh(0.9, 500, 2000))),
        "EmergencyRoom": (0.35, tune(beep, "C6 A5 F5", 0.13, 0.11)),
        "CleanRoom": (0.35, mix(whoosh(0.5, 3000, 9000), (0.35, 0.4 * sparkle("E7 G7")))),
        "DepartmentAlertTriggered": (0.4, tune(bell, "A5 E5 A5", 0.16)),
        "SpinReward": (0.6, mix(tune(bell, "C5 E5 G5 C6 G5 C6+E6+G6", 0.09, 0.4), (0.45, 0.5 * coins(7)))),
        "SpinTick": (0.35, click(1700)),
    }


def surgery():
    laser = hum(330, (1, 0.3, 0.2)) + hum(334, (0.6,))
    return {
        "TrayEnterOrExit": (0.3, mix(whoosh(0.3, 700, 3500), (0.25, 0.3 * clink(900, 0.05)))),
        "ApplyStitch": (0.35, mix(throb(whoosh(0.14, 2000, 7000), 70), (0.1, 0.7 * pluck("A5", 0)))),
        "SurgeryCompleted": (0.65, tune(bell, "G5 C6 E6 G6 E6 C6+E6+C7", 0.11, 0.5)),
        "DropWoodOnTray": (0.45, bounce(knock(640))),
        "DropGlassOnTray": (0.4, bounce(clink(3100, 0.07))),
        "PlaceMetalPlateOnBone": (0.45, mix(knock(380), 0.5 * clink(1500, 0.05))),
        "UseLaserIntro": (0.22, edges(glide(110, 330, 0.25, (1, 0.3, 0.2)), 0.08, 0.005)),
        "PickUpBone": (0.4, mix(knock(480), 0.6 * pop(300, 560))),
        "PlaceBackBone": (0.45, mix(knock(420), (0.06, knock(300)))),
        "PickUpMetal": (0.35, clink(2300, 0.05)),
        "UseApplicatorStart": (0.25, mix(pop(300, 500), 0.6 * edges(noise(0.15, 1500, 5000), 0.05))),
        "UseApplicatorLoop": (0.16, throb(noise(1, 1500, 5000), 4, 0.6)),
        "UseScalpelStart": (0.25, mix(0.5 * clink(4200, 0.03), edges(noise(0.15, 3000, 8000), 0.03))),
        "UseScalpelLoop": (0.13, throb(noise(1, 3000, 8000), 18, 0.3)),
        "UseLaserLoop": (0.13, laser + 0.25 * noise(1, 4000, 9000)),
        "ReleaseTumor": (0.45, mix(pop(420, 160), 0.5 * knock(200))),
        "WrongToolSelected": (0.35, repeat(buzz(175, 0.09), 2, 0.12)),
        "ToolSelected": (0.35, mix(click(1800), 0.5 * clink(2800, 0.04))),
        "HealBurnAction": (0.4, mix(0.6 * whoosh(0.3, 3000, 8000), (0.1, tune(bell, "D6 A6")))),
        "RemoveTumorAction": (0.45, mix(0.5 * bubbles(4, 0.15, 200, 350), (0.16, pop(260, 800)))),
        "OperationIdle": (0.2, reverb(beep("B5", 0.09))),
        "RemoveMetalAction": (0.4, mix(0.6 * pop(260, 640), (0.04, clink(2000, 0.1)))),
        "RemoveGlassAction": (0.4, mix(0.6 * pop(260, 640), (0.04, clink(3500, 0.06)))),
        "RemoveWoodAction": (0.4, mix(0.6 * pop(260, 640), (0.04, knock(720)))),
        "ReleaseMetalInTray": (0.45, bounce(clink(1250, 0.12))),
        "ReleaseWoodInTray": (0.45, bounce(mix(knock(560), 0.2 * clink(1100, 0.05)))),
        "UseSuctionLoop": (0.25, noise(1, 600, 3000) + 0.7 * fold(bubbles(17, 1, 250, 700), 1)),
        "QteSuccess": (0.3, tune(bell, "D6 F#6 A6", 0.06)),
        "QteFailed": (0.45, tune(piano, "E4+Bb4 Eb4+A4 D4+Ab4", 0.14, 0.15)),
        "QteDesfibrilatorCharge": (0.22, edges(glide(300, 2400, 1.3), 0.1, 0.05)),
        "QteDesfibrilatorDischarge": (0.65, reverb(mix(decay(glide(160, 45, 0.4), 0.1), decay(noise(0.2, 800, 6000), 0.03)))),
        "QteDesfibrilatorButton": (0.35, mix(click(1000), (0.02, 0.6 * beep("A5", 0.08)))),
        "QteAlert": (0.4, tune(beep, "C6 C6 C6 Ab5 C6", 0.14, 0.09)),
        "QTESlimySound": (0.35, bubbles(8, 0.35, 160, 380)),
        "QTEPlasticCap": (0.4, mix(click(1100), (0.03, pop(700, 1500)))),
        "QTEPounding": (0.6, mix(knock(110), decay(glide(120, 55, 0.25), 0.06))),
        "QTEPlasticKnobTurning": (0.35, repeat(click(1250), 6, 0.055)),
        "QTEPlungerPressing": (0.3, mix(whoosh(0.45, 1800, 5000), (0.4, 0.6 * click(800)))),
        "QTEMechanicalSucking": (0.35, swell(throb(noise(0.8, 400, 2500), 14, 0.7) + 0.3 * glide(90, 150, 0.8, (1, 0.5)))),
        "QTEAirMaskSplit": (0.3, mix(whoosh(0.5, 700, 3500), (0.5, 0.6 * whoosh(0.4, 400, 1800)))),
        "QTEIntubationSaliva": (0.3, mix(bubbles(6, 0.3, 300, 650), 0.3 * whoosh(0.4, 1500, 4000))),
        "QTEIntubationTubeSlide": (0.28, swell(noise(0.55, 500, 2200) + 0.25 * glide(420, 260, 0.55))),
    }


AREAS = {"COMMON": common, "HOSPITAL": hospital, "SURGERY": surgery}

# The least time between two plays, for the events that repeat on a timer.
SECONDS_BETWEEN_PLAYS = {"SpinTick": 0.06, "DepartmentAlertTriggered": 30}
