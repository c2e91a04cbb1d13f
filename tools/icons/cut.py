# Cuts the glyphs that the app's icon font lacks out of Material Design Icons (Apache 2.0), which weighs 1.3 MB whole.
# After a change of NAMES: apt-get install python3-fonttools && python3 tools/icons/cut.py && npm run format
import json

from fontTools import subset

NAMES = '''atv bed bike car-brake-parking coffee compass-outline engine garage home-variant map-marker-path motorbike
school truck-trailer walk water weather-windy wrench'''.split()
SET = 'node_modules/@expo/vector-icons/build/vendor/react-native-vector-icons'

codes = json.load(open(f'{SET}/glyphmaps/MaterialCommunityIcons.json'))
glyphs = {name: codes[name] for name in NAMES}
json.dump(glyphs, open('src/ui/icons/glyphs.json', 'w'))
subset.main([
    f'{SET}/Fonts/MaterialCommunityIcons.ttf',
    '--unicodes=' + ','.join(f'{code:x}' for code in glyphs.values()),
    '--output-file=src/ui/icons/ExtraIcons.ttf',
])
